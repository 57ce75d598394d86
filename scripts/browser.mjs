/*
 * Looks for the browsers that the journeys and measurements need, and on Debian installs what is
 * missing. The finders only check paths and give undefined if nothing is there.
 * `findOrInstallBrowser` asks them before and after the installation, so its result reflects what
 * is really present. It returns a path that exists or ends the process, so callers needn't check.
 */
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { platform } from 'node:os'
import { delimiter, join } from 'node:path'
import process from 'node:process'
import { chromium } from '@playwright/test'

/**
 * On Windows an unset variable yields a path starting with `undefined`, which the check for
 * existence sorts out.
 */
const places = {
  linux: ['/usr/bin/chromium-headless-shell', '/usr/bin/chromium', '/usr/bin/chromium-browser', '/usr/bin/google-chrome', '/usr/bin/google-chrome-stable', '/usr/bin/microsoft-edge', '/snap/bin/chromium'],
  darwin: ['/Applications/Google Chrome.app/Contents/MacOS/Google Chrome', '/Applications/Chromium.app/Contents/MacOS/Chromium', '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge'],
  win32: [process.env.ProgramFiles, process.env['ProgramFiles(x86)'], process.env.LOCALAPPDATA].flatMap(folder =>
    [`${folder}\\Google\\Chrome\\Application\\chrome.exe`, `${folder}\\Microsoft\\Edge\\Application\\msedge.exe`]),
}

/** The path of the browser that BROWSER_PATH names, else of one that is installed. */
export function findBrowser() {
  // BROWSER_PATH is returned even if no such file exists, so that `findOrInstallBrowser` can name
  // the wrong path in its message.
  return process.env.BROWSER_PATH ?? [...places[platform()] ?? [], chromium.executablePath()].find(path => path && existsSync(path))
}

/** The path of the driver for WebKit, the iPhone's browser engine. Undefined unless Xvfb, a virtual screen, is installed, too. */
export function findWebKit() {
  const [driver, screen] = ['WebKitWebDriver', 'Xvfb'].map(name => (process.env.PATH ?? '').split(delimiter).map(folder => join(folder, name)).find(existsSync))
  return screen && driver
}

/**
 * If `fc-list` itself is missing, there is no output, and the comparison with undefined is false:
 * the font counts as missing.
 */
const hasChineseFont = () => spawnSync('fc-list', [':lang=zh']).stdout?.length > 0

/** Finds a browser. As root on Debian it first installs what is missing for the journeys. */
export function findOrInstallBrowser() {
  // `getuid` doesn't exist on Windows, hence the optional call.
  const isDebianRoot = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
  const missing = [
    ...findBrowser() ? [] : ['chromium-headless-shell'],
    ...findWebKit() ? [] : ['webkit2gtk-driver', 'xvfb'],
    ...hasChineseFont() ? [] : ['fonts-noto-cjk'],
  ]
  if (isDebianRoot && missing.length) {
    console.log(`Installing ${missing.join(', ')} …`)
    const apt = (...words) => spawnSync('apt-get', ['-qq', '-y', ...words], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    })
    // Refreshes the package lists first, since `install` can only find what they contain.
    apt('update')
    apt('install', '--no-install-recommends', ...missing)
  }
  if (!findWebKit())
    console.log('The journeys on an iPhone are left out: they need WebKitWebDriver and Xvfb, which Debian has in "webkit2gtk-driver" and "xvfb".')
  const path = findBrowser()
  if (path && existsSync(path))
    return path
  console.error(process.env.BROWSER_PATH
    ? `BROWSER_PATH names ${path}, which isn't there.`
    : 'The journeys need a browser. Install Chromium or Chrome, or run "npx playwright install chromium", or name one in BROWSER_PATH.')
  process.exit(1)
}
