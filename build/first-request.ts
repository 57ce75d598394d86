import { fileURLToPath } from 'node:url'
import type { Plugin, Rolldown } from 'vite'
import { build } from 'vite'
import { oldestBrowsers } from './oldest-browsers.ts'

/** Inlines `src/app/startup/first-request.ts` into the page, so that it runs before any other file has loaded. Not used in development. */
export function firstRequest(): Plugin {
  let mode: string
  return {
    name: 'first-request',
    apply: 'build',
    configResolved(config) {
      mode = config.mode
    },
    async transformIndexHtml(page) {
      const source = fileURLToPath(new URL('../src/', import.meta.url))
      const [built] = await build({
        mode,
        configFile: false,
        logLevel: 'error',
        resolve: { alias: { '@': source } },
        build: { write: false, target: oldestBrowsers, lib: { entry: `${source}app/startup/first-request.ts`, formats: ['iife'], name: 'firstRequest' } },
      }) as Rolldown.RolldownOutput[]
      // Not as a module: modules run only after the browser has parsed the whole page.
      return page.replace('<!-- first request -->', () => `<script>${built!.output[0].code.trim()}</script>`)
    },
  }
}
