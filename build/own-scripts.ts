import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

/** Hash of the script as the browser reads it: with "\n" at the end of each line. */
const hashOf = (script: string) => `'sha256-${createHash('sha256').update(script.replaceAll('\r\n', '\n')).digest('base64')}'`

/**
 * Adds a Content Security Policy: the page runs only the app's own scripts, even if somebody manages to inject another one. Has
 * to come after all plugins that add inline scripts. Images, videos, styles, requests and frames aren't restricted, because their
 * sources depend on the installation's addresses and articles.
 */
export function ownScripts(): Plugin {
  return {
    name: 'own-scripts',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(page) {
        const written = [...page.matchAll(/<script(?![^>]*\ssrc=)[^>]*>(.*?)<\/script>/gs)].map(([, script]) => hashOf(script!))
        const content = `script-src 'self' ${written.join(' ')}; worker-src 'self' blob:; base-uri 'none'` // hls.js may create its worker from a blob
        return [{ tag: 'meta', attrs: { 'http-equiv': 'Content-Security-Policy', content }, injectTo: 'head-prepend' }]
      },
    },
  }
}
