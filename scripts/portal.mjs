/** Starts the sample back end without the app: `PORT=4180 npm run portal`. */
import process from 'node:process'
import { fileURLToPath } from 'node:url'
import { installPackages } from './install.mjs'

installPackages()

const { serve } = await import('@hono/node-server')
const { runnerImport } = await import('vite')
const { module: { portalRunner } } = await runnerImport(fileURLToPath(new URL('../build/sample-portal.ts', import.meta.url)))
const runner = await portalRunner()
const { fetch } = await runner.ssrLoadModule('/sample-portal/server.ts')

serve({ fetch, port: Number(process.env.PORT ?? 4180), overrideGlobalObjects: false }, ({ port }) => {
  console.log(`
  The sample back end:  http://localhost:${port}/sample/prod/buyer_portal
  Its controls:         http://localhost:${port}/control

  Ctrl+C ends it.
`)
})
