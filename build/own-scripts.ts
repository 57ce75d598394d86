import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/** Of the script as a browser reads it, with one kind of line end. */
const hashOf = (script: string) => `'sha256-${createHash('sha256').update(script.replaceAll('\r\n', '\n')).digest('base64')}'`

/**
 * Lets the page run the app's own scripts alone, whatever somebody manages to write into it. Stands after all plugins that
 * write scripts there. Pictures, films, styles, calls and frames have no limits: an installation's addresses and articles
 * decide where they come from.
 */
export function ownScripts(): Plugin {
  return {
    name: 'own-scripts',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(page) {
        const written = [...page.matchAll(/<script>(.*?)<\/script>/gs)].map(([, script]) => hashOf(script!))
        const content = `script-src 'self' ${written.join(' ')}; worker-src 'self' blob:; base-uri 'none'` // hls.js takes its worker, where it has one, from a blob
        return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }]
      },
    },
  }
}
