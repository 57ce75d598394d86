import type { Plugin, Rolldown } from 'vite'

/** The files of code that every launch waits for. */
function startOf(bundle: Rolldown.OutputBundle): Rolldown.OutputChunk[] {
  const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
  const start = new Set(chunks.filter(chunk => chunk.isEntry))
  for (const { imports } of start) // grows on the way
    chunks.filter(chunk => imports.includes(chunk.fileName)).forEach(chunk => start.add(chunk))
  return [...start]
}

/** Chromium then compiles the functions of the start while its files still arrive, not one by one as they are first called. */
export function compileHints(): Plugin {
  return {
    name: 'compile-hints',
    generateBundle: {
      order: 'post', // it has to be the first line
      handler: (_, bundle) => startOf(bundle).forEach(chunk => chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`),
    },
  }
}

const pages = /\/src\/areas\//
const firstPages = /\/src\/areas\/home\//

/** Ends the build when the code of any other page has come into the start. */
export function leanStart(): Plugin {
  return {
    name: 'lean-start',
    generateBundle(_, bundle) {
      const others = startOf(bundle).flatMap(chunk => chunk.moduleIds).filter(id => pages.test(id) && !firstPages.test(id))
      if (others.length)
        this.error(`Every launch would load ${others.join(', ')}: move what the start needs of it to src/components or src/utils`)
    },
  }
}
