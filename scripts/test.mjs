/** Everything that has to hold before a change lands. What needs no browser runs side by side, then the journeys. */
import { spawn } from 'node:child_process'
import process from 'node:process'
import { installPackages } from './install.mjs'

installPackages()
const { provideBrowser } = await import('./browser.mjs')
const browser = provideBrowser()

const env = { ...process.env, BROWSER_PATH: browser, ...process.stdout.isTTY ? {} : { NO_COLOR: '1' } }

/** Runs a script of package.json. What it prints comes at its end, in one piece, unless it runs alone. */
const run = (name, script, alone = false) => new Promise((resolve) => {
  const start = Date.now()
  const child = spawn('npm', ['--silent', 'run', script], { stdio: ['ignore', ...alone ? ['inherit', 'inherit'] : ['pipe', 'pipe']], env, shell: process.platform === 'win32' })
  const printed = []
  child.stdout?.on('data', data => printed.push(data))
  child.stderr?.on('data', data => printed.push(data))
  child.on('close', (status) => {
    console.log(`\n${name}: ${status === 0 ? 'in order' : 'failed'}, ${Math.round((Date.now() - start) / 1000)} s\n${Buffer.concat(printed)}`)
    resolve(status === 0)
  })
})

const inOrder = await Promise.all([
  run('Types', 'types'),
  run('Style', 'style'),
  run('Rules', 'rules'),
  run('Build', 'build'),
])
if (!inOrder.every(Boolean) || !await run('Journeys in a browser', 'journeys', true))
  process.exit(1)
