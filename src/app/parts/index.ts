import type { LoadComponent, PageSettings } from '@/platform'

/**
 * The development page of parts, at #/parts. It shows every `name.samples.vue` of the tree:
 * a page with a system bar that puts the part beside it through its states.
 */
const files = import.meta.glob(['/src/**/*.samples.vue']) as Record<string, LoadComponent>

const settings = (title: string): PageSettings => ({ title, systemBar: true })

export const parts = Object.keys(files).map((file) => {
  const path = file.replace(/^\/src\/(.*)\.samples\.vue$/, '$1')
  const name = path.replace(/\/index$/, '').split('/').at(-1)!
  return { route: `parts/${path}`, file, name, folder: path.slice(0, path.lastIndexOf('/')) }
})

export const partPages: Record<string, PageSettings> = {
  parts: settings('部件'),
  ...Object.fromEntries(parts.map(({ route, name }) => [route, settings(name)])),
}

/** A page of the app whose own file does not exist yet is shown plain. */
export function findPage(route: string): LoadComponent {
  if (route === 'parts')
    return () => import('./PartList.vue')
  return files[parts.find(part => part.route === route)?.file ?? ''] ?? (() => import('./PlainPage.vue'))
}
