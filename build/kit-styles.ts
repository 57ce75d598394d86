import { Buffer } from 'node:buffer'
import { readFileSync } from 'node:fs'
import { basename, resolve } from 'node:path'
import type { Plugin } from 'vite'

const kit = resolve(import.meta.dirname, '../node_modules/vant/es')
const kitImports = /import\s*\{([^}]+)\}\s*from\s*['"]vant['"]/g

/** Adds the style sheets of the UI kit's components to the modules that import these components. */
export function kitStyles(): Plugin {
  const sheetsOf = (part: string) => {
    const folder = part.replace(/\B([A-Z])/g, '-$1').toLowerCase()
    try {
      const list = readFileSync(`${kit}/${folder}/style/index.mjs`, 'utf8')
      return [...list.matchAll(/import "(.+?)"/g)].map(found => resolve(kit, folder, 'style', found[1]!))
    }
    catch {
      return [] // an export without styles
    }
  }
  return {
    name: 'kit-styles',
    enforce: 'post',
    transform(code, id) {
      if (id.includes('node_modules') || !/\.(?:vue|ts)(?:$|\?)/.test(id) || !code.includes('vant'))
        return
      const parts = [...code.matchAll(kitImports)].flatMap(found => found[1]!.split(','))
        .map(name => name.trim().split(/\s+as\s+/)[0]!).filter(name => /^[A-Z]/.test(name))
      const sheets = [...new Set(parts.flatMap(sheetsOf))]
      if (sheets.length)
        return { code: `${sheets.map(sheet => `import ${JSON.stringify(sheet)}`).join('\n')}\n${code}`, map: null }
    },
  }
}

const embeddedFont = /url\(["']?data:font\/woff2;[^,]*,([^"')]+)["']?\)/
/** A further font file on another server, for browsers that the app doesn't support. It is removed. */
const remoteFont = /,\s*url\(["']?\/\/[^)]+\)\s*format\(["']?woff["']?\)/

/** With `font-display: auto` a browser on a slow connection could show boxes in place of the icons. */
const whileLoading = /(font-family:\s*["']?vant-icon["']?;[^}]*font-display:\s*)auto/

/** The kit embeds its icon font in its style sheet. As a separate file the font is loaded only when a page shows one of the icons. */
export function kitIconFont(): Plugin {
  return {
    name: 'kit-icon-font',
    generateBundle(_, bundle) {
      for (const sheet of Object.values(bundle)) {
        if (sheet.type !== 'asset' || !sheet.fileName.endsWith('.css'))
          continue
        sheet.source = String(sheet.source).replace(remoteFont, '').replace(whileLoading, '$1block').replace(embeddedFont, (_, font) => {
          const file = this.emitFile({ type: 'asset', name: 'kit-icons.woff2', source: Buffer.from(font, 'base64') })
          return `url(${basename(this.getFileName(file))})`
        })
      }
    },
  }
}
