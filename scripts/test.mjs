/** Everything that has to hold before a change lands, side by side where that is quicker. */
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
  for (const stream of [child.stdout, child.stderr])
    stream?.setEncoding('utf8').on('data', text => printed.push(text))
  child.on('close', (status) => {
    console.log(`\n${name}: ${status === 0 ? 'in order' : 'failed'}, ${Math.round((Date.now() - start) / 1000)} s\n${printed.join('')}`)
    resolve(status === 0)
  })
})

// The type check fills one core for longer than all the rest but the journeys: they need not wait for it.
const checks = [run('Types', 'types'), run('Style', 'style')]
const first = await Promise.all([run('Rules', 'rules'), run('Build', 'build')])
if (!first.every(Boolean) || !await run('Journeys in a browser', 'journeys', true) || !(await Promise.all(checks)).every(Boolean))
  process.exit(1)
