import process from 'node:process'
import { preview } from 'vite'

/**
 * Starts one server for the whole run, with the built app and its sample back end, on a free port.
 * With APP_ADDRESS the journeys use a running server instead, such as that of `npm start`, which needs no build after a change.
 */
export default async function serve() {
  if (process.env.APP_ADDRESS)
    return
  const headers = { 'Cache-Control': 'max-age=3600' } // the files don't change during the run
  const server = await preview({ mode: 'sample', logLevel: 'error', preview: { port: 0, host: '127.0.0.1', open: false, headers } })
  process.env.APP_ADDRESS = server.resolvedUrls!.local[0]!
  await fetch(new URL('/control', process.env.APP_ADDRESS)) // loads the sample back end, so that the first journeys needn't wait for it
  return () => server.close()
}
