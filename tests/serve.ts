import process from 'node:process'
import { preview } from 'vite'

/**
 * One server for the whole run, with the built app and its sample back end, on a free port.
 * APP_ADDRESS names a running one instead, such as that of `npm start`: no build needed after each change.
 */
export default async function serve() {
  if (process.env.APP_ADDRESS)
    return
  const headers = { 'Cache-Control': 'max-age=3600' } // nothing is built anew meanwhile
  const server = await preview({ mode: 'sample', logLevel: 'error', preview: { port: 0, host: '127.0.0.1', open: false, headers } })
  process.env.APP_ADDRESS = server.resolvedUrls!.local[0]!
  await fetch(new URL('/control', process.env.APP_ADDRESS)) // loads the sample back end, for which the first journeys would else wait
  return () => server.close()
}
