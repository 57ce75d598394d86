import { availableParallelism } from 'node:os'
import process from 'node:process'
import { defineConfig } from '@playwright/test'
import { findBrowser } from './scripts/browser.mjs'

const isUnattended = Boolean(process.env.CI)

// The sample back end writes local times without a time zone, so it has to run in the phone's time zone.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  workers: availableParallelism(), // '100%' would also count cores that this process may not use
  forbidOnly: isUnattended,
  retries: isUnattended ? 1 : 0,
  reporter: 'list',
  timeout: process.env.LATE ? 180_000 : 60_000, // with LATE, the back end delays its responses
  expect: { timeout: 10_000 },
  use: {
    launchOptions: {
      executablePath: findBrowser(),
      args: [
        // Each core runs a browser of its own, so none is free for helper threads of the JavaScript engine.
        '--js-flags=--single-threaded',
        // With ScriptStreaming the scripts would be compiled again at each start of the app. Chromium obeys only the last
        // switch of this name, so PaintHolding is repeated from Playwright's own.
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
    // Recording traces makes the journeys slower. Use `--trace on` for a journey that you want to debug.
    trace: 'off',
  },
})
