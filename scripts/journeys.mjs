/**
 * Builds the app for its sample back end and runs the journeys, the end-to-end tests in tests/. `npm run journeys -- page-stack`
 * runs only some of them.
 */
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import process from 'node:process'
import { build } from 'vite'

await build({ mode: 'sample', logLevel: 'warn' })
const { status } = spawnSync(join('node_modules', '.bin', 'playwright'), ['test', ...process.argv.slice(2)], { stdio: 'inherit', shell: process.platform === 'win32' })
process.exit(status ?? 1)
