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

/** Hides icons from screen readers, because most only illustrate a text. An icon with a meaning of its own has a label and `aria-hidden="false"`. */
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
  // The sample back end sets the CORS headers itself, because web pages inside the app have no origin.
  server: { port: Number(process.env.PORT ?? 5173), host: true, cors: false },
  preview: { port: Number(process.env.PORT ?? 4173) },
  build: {
    outDir: mode === 'production' ? 'dist' : `.cache/${mode}-build`,
    emptyOutDir: true,
    target: oldestBrowsers,
    chunkSizeWarningLimit: 600,
    rolldownOptions: {
      // These modules are only included where something imported from them is used. This keeps the simulated phone in
      // src/platform/development out of the production build, and the file choosers out of the start code.
      treeshake: { moduleSideEffects: [{ test: /src\/platform\/(?:index.ts|files|development\/)/, sideEffects: false }] },
      output: {
        codeSplitting: {
          groups: [
            // The start code is split into two files, which the browser compiles in parallel.
            { name: 'kit', tags: ['$initial'], test: /node_modules(?!.*css)|rolldown/, priority: 2 },
            { name: 'start', tags: ['$initial'], priority: 1 },
            // Most modules that at least one page in twenty uses are bundled into one file, but no large ones: on a mobile
            // network, a further request costs more than the extra bytes.
            { name: 'common', test: /src\/(?!areas)|icons|vant/, minShareCount: Math.ceil(pages.length / 20), maxModuleSize: 30_000 },
          ],
        },
      },
    },
  },
}))
