import type { Plugin, Rolldown } from 'vite'

/** The chunks that every launch waits for: the entry and everything it imports. */
function startChunks(bundle: Rolldown.OutputBundle): Rolldown.OutputChunk[] {
  const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
  const start = new Set(chunks.filter(chunk => chunk.isEntry))
  for (const { imports } of start) // grows during the loop
    chunks.filter(chunk => imports.includes(chunk.fileName)).forEach(chunk => start.add(chunk))
  return [...start]
}

/** Makes Chromium compile all functions of the start chunks while they are still downloading, instead of each one when it is first called. */
export function compileHints(): Plugin {
  return {
    name: 'compile-hints',
    generateBundle: {
      order: 'post', // after all other plugins: the hint has to be in the first line
      handler: (_, bundle) => startChunks(bundle).forEach(chunk => chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`),
    },
  }
}

const pages = /\/src\/areas\//
const firstPages = /\/src\/areas\/home\//

/** Fails the build if the start chunks contain code of an area other than src/areas/home. */
export function leanStart(): Plugin {
  return {
    name: 'lean-start',
    generateBundle(_, bundle) {
      const others = startChunks(bundle).flatMap(chunk => chunk.moduleIds).filter(id => pages.test(id) && !firstPages.test(id))
      if (others.length)
        this.error(`Every launch would load ${others.join(', ')}: move what the start needs of it to src/components or src/utils`)
    },
  }
}
