/** All checks that have to pass before a change is merged. */
import { spawn } from 'node:child_process'
import { constants, setPriority } from 'node:os'
import process from 'node:process'
import { installPackages } from './install.mjs'

installPackages()
const { findOrInstallBrowser } = await import('./browser.mjs')
const browser = findOrInstallBrowser()

const env = { ...process.env, BROWSER_PATH: browser, ...process.stdout.isTTY ? {} : { NO_COLOR: '1' } }

/** Runs a script of package.json and prints its output in one piece at the end. Only the journeys print as they run. */
const run = (name, script, isJourneys = false) => new Promise((resolve) => {
  const start = Date.now()
  const child = spawn('npm', ['--silent', 'run', ...script.split(' ')], { stdio: ['ignore', ...isJourneys ? ['inherit', 'inherit'] : ['pipe', 'pipe']], env, shell: process.platform === 'win32' })
  // The journeys take longest, so the other checks run with a lower priority.
  if (!isJourneys && child.pid)
    setPriority(child.pid, constants.priority.PRIORITY_LOW)
  const printed = []
  for (const stream of [child.stdout, child.stderr])
    stream?.setEncoding('utf8').on('data', text => printed.push(text))
  child.on('close', (status) => {
    console.log(`\n${name}: ${status === 0 ? 'passed' : 'failed'}, ${Math.round((Date.now() - start) / 1000)} s\n${printed.join('')}`)
    resolve(status === 0)
  })
})

const results = await Promise.all([
  run('Journeys in a browser', 'journeys', true),
  run('Types', 'types'),
  run('Style', 'style'),
  run('Style that needs types', 'typed-style'),
  run('Build', 'build -- --logLevel=warn').then(async isBuilt => await run('Unit tests', 'unit -- --reporter=dot') && isBuilt),
])
if (!results.every(Boolean))
  process.exit(1)
