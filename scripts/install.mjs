import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import process from 'node:process'

/** Installs the packages that the lock file names, when one is missing or has another version. */
export function installPackages() {
  if (packagesAreInstalled())
    return
  console.log('Installing packages …')
  const { status } = spawnSync('npm', ['ci', '--no-fund', '--no-audit'], { stdio: 'inherit', shell: process.platform === 'win32' })
  if (status !== 0)
    process.exit(status ?? 1)
}

function packagesAreInstalled() {
  const record = 'node_modules/.package-lock.json'
  if (!existsSync(record))
    return false
  const wanted = readPackages('package-lock.json')
  const installed = readPackages(record)
  return Object.entries(wanted).every(([folder, { version, optional }]) =>
    folder === '' || installed[folder]?.version === version || (optional && !installed[folder]))
}

function readPackages(file) {
  return JSON.parse(readFileSync(file, 'utf8')).packages
}
