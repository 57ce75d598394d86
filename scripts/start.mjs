/*
 * Installs missing packages, starts Vite's development server and prints its addresses; `vite` is
 * imported dynamically because it may be missing until `installPackages` has run.
 */
import { installPackages } from './install.mjs'

installPackages()

const { createServer } = await import('vite')
const server = await createServer({ mode: 'development' })
await server.listen()

const { local: [here], network } = server.resolvedUrls
console.log(`
  The app:                     ${here}
  All its pages and parts:     ${here}#/parts
  On a phone in this network:  ${network[0] ?? 'this machine is in no network'}
  The sample back end:         ${here}control

  Ctrl+C ends it.
`)
