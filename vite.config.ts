import { readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { defineConfig } from 'vite'
import { firstRequest } from './build/first-request.ts'
import { compileHints, leanStart } from './build/start.ts'
import { kitIconFont, kitStyles } from './build/kit-styles.ts'
import { samplePortal } from './build/sample-portal.ts'
import { noNewStyles } from './build/css-support.ts'
import { oldestBrowsers } from './build/oldest-browsers.ts'
import { ownScripts } from './build/own-scripts.ts'
import { scaledUnits } from './build/units.ts'

const pages = readdirSync('src/areas', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.vue') && !/components|samples/.test(file))

/** Most icons only decorate what a text says; one that says something itself has a label and `aria-hidden="false"`. */
const hideDecoration = (_collection: string, _icon: string, attributes: Record<string, string>) => void (attributes['aria-hidden'] = 'true')

export default defineConfig(({ command, mode }) => ({
  base: './',
  plugins: [vue({ features: { optionsAPI: false } }), icons({ compiler: 'vue3', scale: 1, iconCustomizer: hideDecoration }), kitStyles(), kitIconFont(), samplePortal(), firstRequest(), compileHints(), leanStart(), ownScripts()],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  css: { postcss: { plugins: [scaledUnits(), ...command === 'build' ? [noNewStyles()] : []] } },
  // Several servers may run side by side, each with its own prepared dependencies.
  cacheDir: `node_modules/.cache/vite-${process.env.PORT ?? 'app'}`,
  optimizeDeps: {
    entries: ['index.html', 'src/**/*.vue'],
    include: ['vue', 'vant', 'big.js', 'leaflet', 'gcoord', 'hls.js', 'markdown-it', 'dompurify'],
  },
  // The sample back end says itself who may call it: web pages inside the app have no origin.
  server: { port: Number(process.env.PORT ?? 5173), host: true, cors: false },
  preview: { port: Number(process.env.PORT ?? 4173) },
  build: {
    outDir: mode === 'production' ? 'dist' : `.cache/${mode}-build`,
    emptyOutDir: true,
    target: oldestBrowsers,
    chunkSizeWarningLimit: 600,
    rolldownOptions: {
      // The build for users never asks for the development phone, and so leaves it away; files come with the first page that needs them.
      treeshake: { moduleSideEffects: [{ test: /src\/platform\/(?:index.ts|files|development\/)/, sideEffects: false }] },
      output: {
        codeSplitting: {
          groups: [
            // The start comes in two files, which the browser compiles side by side.
            { name: 'kit', tags: ['$initial'], test: /node_modules(?!.*css)|rolldown/, priority: 2 },
            { name: 'start', tags: ['$initial'], priority: 1 },
            // What every twentieth page uses comes in one file: on a mobile network a file costs more than its bytes.
            { name: 'common', test: /src\/(?!areas)|icons|vant/, minShareCount: Math.ceil(pages.length / 20), maxModuleSize: 30_000 },
          ],
        },
      },
    },
  },
}))
