import type { Plugin } from 'vite'

/** Chromium then compiles the functions of the start while its files still arrive, not one by one as they are first called. */
export function compileHints(): Plugin {
  return {
    name: 'compile-hints',
    generateBundle: {
      order: 'post', // it has to be the first line
      handler(_, bundle) {
        const entries = Object.values(bundle).filter(file => file.type === 'chunk').filter(chunk => chunk.isEntry)
        for (const name of entries.flatMap(entry => [entry.fileName, ...entry.imports])) {
          const chunk = bundle[name]
          if (chunk?.type === 'chunk')
            chunk.code = `//# allFunctionsCalledOnLoad\n${chunk.code}`
        }
      },
    },
  }
}
