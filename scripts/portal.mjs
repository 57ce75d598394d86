/** Starts the sample back end without the app: `PORT=4180 npm run portal`. */
import process from 'node:process'
import { fileURLToPath } from 'node:url'
import { installPackages } from './install.mjs'

// Has to run before the packages below are loaded. They are imported dynamically because static
// imports would be resolved before this call.
installPackages()

const { serve } = await import('@hono/node-server')
const { runnerImport } = await import('vite')
const { module: { portalRunner } } = await runnerImport(fileURLToPath(new URL('../build/sample-portal.ts', import.meta.url)))
const runner = await portalRunner()
const { fetch } = await runner.ssrLoadModule('/sample-portal/server.ts')

const port = Number(process.env.PORT ?? 4180)
serve({ fetch, port, overrideGlobalObjects: false }, ({ port }) => {
  console.log(`
  The sample back end:  http://localhost:${port}/sample/prod/buyer_portal
  Its controls:         http://localhost:${port}/control

  Ctrl+C ends it.
`)
}).on('error', (error) => {
  // `port` is a number even if it came from the environment, so the suggestion for 4180 is 4181.
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken: name another one, such as "PORT=${port + 1} npm run portal".` : error)
  process.exit(1)
})
