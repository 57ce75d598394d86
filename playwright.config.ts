import { availableParallelism } from 'node:os'
import process from 'node:process'
import { defineConfig } from '@playwright/test'
import { findBrowser } from './scripts/browser.mjs'

const isUnattended = Boolean(process.env.CI)

// The sample back end writes local times, so it has to run in the same time zone as the browser.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  workers: availableParallelism(), // '100%' would also count cores that this process may not use
  forbidOnly: isUnattended,
  retries: isUnattended ? 1 : 0,
  reporter: 'list',
  timeout: process.env.LATE ? 180_000 : 60_000, // the longest take 12 s, and up to five times as long while the machine is busy
  expect: { timeout: 10_000 },
  use: {
    launchOptions: {
      executablePath: findBrowser(),
      args: [
        // One browser runs on each core, so there are no free cores for the helper threads of its JavaScript engine.
        '--js-flags=--single-threaded',
        // ScriptStreaming: scripts that are compiled while they are loading would be compiled again at each start of the app.
        // PaintHolding: Playwright disables it itself, but only the last switch with this name counts.
        '--disable-features=ScriptStreaming,PaintHolding',
      ],
    },
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: process.env.TZ,
    contextOptions: { reducedMotion: 'reduce' },
    screenshot: 'only-on-failure',
    // Recording takes a third of the time. To examine single journeys, record them with `--trace on`.
    trace: 'off',
  },
})
