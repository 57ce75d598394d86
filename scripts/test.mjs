/** Everything that has to hold before a change lands; ends at the first step that fails. */
import { spawnSync } from 'node:child_process'
import process from 'node:process'
import { installPackages } from './install.mjs'

installPackages()
const { provideBrowser } = await import('./browser.mjs')
const browser = provideBrowser()

const steps = {
  'Types and style': ['run', 'check'],
  'Rules': ['run', 'rules'],
  'Build': ['run', 'build'],
  'Journeys in a browser': ['run', 'journeys'],
}

for (const [name, words] of Object.entries(steps)) {
  console.log(`\n${name}`)
  const { status } = spawnSync('npm', ['--silent', ...words], {
    stdio: ['ignore', 'inherit', 'inherit'],
    env: { ...process.env, BROWSER_PATH: browser, ...process.stdout.isTTY ? {} : { NO_COLOR: '1' } },
    shell: process.platform === 'win32',
  })
  if (status !== 0)
    process.exit(status ?? 1)
}
