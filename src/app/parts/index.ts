import type { LoadComponent, PageSettings } from '@/platform'
import { fileOf, pageTable } from '../page-table'
import type { SampleQueries } from './sample-queries'
import { sampleAddresses } from './sample-queries'
import './samples.css'

/**
 * The development page at #/parts. It lists every page of the app, and every `name.samples.vue` in src: most of these show a
 * component in its different states. They get a title bar, and the class `samples` gives their content a default look.
 */
const files = import.meta.glob('/src/**/*.samples.vue') as Record<string, LoadComponent>
const queries = import.meta.glob('/src/**/*.queries.ts', { eager: true }) as Record<string, SampleQueries>

export interface Entry { name: string; folder: string; address: string }

const samples = Object.fromEntries(Object.entries(files)
  .map(([file, load]) => [file.replace(/^\/src\/(.*)\.samples\.vue$/, 'parts/$1'), load]))

function entry(path: string, address: string, title?: string): Entry {
  const folders = path.split('/')
  const file = folders.pop()!
  return { name: title ?? (file === 'index' ? folders.at(-1)! : file), folder: folders.join('/'), address }
}

export const entries: Entry[] = [
  ...Object.keys(samples).map(route => entry(route.slice('parts/'.length), route)),
  ...Object.entries(pageTable).flatMap(([route, { title }]) =>
    sampleAddresses(route, queries[`/src/${fileOf(route)}.queries.ts`]).map(address => entry(route, address, title))),
]

export const partPages: Record<string, PageSettings> = {
  parts: { title: '部件与页面', titleBar: true },
  ...Object.fromEntries(entries.filter(({ address }) => samples[address]).map(({ address, name }) => [address, { title: name, titleBar: true }])),
}

export const findPage = (route: string): LoadComponent | undefined => route === 'parts' ? () => import('./PartList.vue') : samples[route]
