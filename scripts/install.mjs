import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import process from 'node:process'

/** Installs the packages of the lock file, unless they are installed already. */
export function installPackages() {
  refuseOldNode()
  if (packagesAreInstalled())
    return
  console.log('Installing packages …')
  const { status } = spawnSync('npm', ['ci', '--no-fund', '--no-audit'], { stdio: 'inherit', shell: process.platform === 'win32' })
  if (status !== 0)
    process.exit(status ?? 1)
}

function refuseOldNode() {
  const { node: wanted } = readJson('package.json').engines
  const [major, minor] = process.versions.node.split('.').map(Number)
  const fits = wanted.split(' || ').some((range) => {
    const [, sign, least, leastMinor] = /^(\^|>=)(\d+)\.(\d+)/.exec(range)
    return major === Number(least) ? minor >= Number(leastMinor) : sign === '>=' && major > Number(least)
  })
  if (fits)
    return
  console.error(`This needs Node ${wanted}, and here runs ${process.versions.node}: install a newer one and try again.`)
  process.exit(1)
}

function packagesAreInstalled() {
  const record = 'node_modules/.package-lock.json'
  if (!existsSync(record))
    return false
  const wanted = readJson('package-lock.json').packages
  const installed = readJson(record).packages
  return Object.entries(wanted).every(([folder, one]) =>
    folder === '' || installed[folder]?.version === one.version || (!installed[folder] && one.optional && !isBinaryForHere(one)))
}

/**
 * Whether a package contains binaries for this platform. Such an optional package is needed, but an installation with another
 * Node may have left it out.
 */
function isBinaryForHere({ os, cpu, libc }) {
  return Boolean(os && cpu) && os.includes(process.platform) && cpu.includes(process.arch) && (!libc || libc.includes(readLibc()))
}

function readLibc() {
  return process.report.getReport().header.glibcVersionRuntime ? 'glibc' : 'musl'
}

function readJson(file) {
  return JSON.parse(readFileSync(file, 'utf8'))
}
