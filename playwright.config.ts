import { availableParallelism } from 'node:os'
import process from 'node:process'
import { defineConfig } from '@playwright/test'
import { findBrowser } from './scripts/browser.mjs'

const isUnattended = Boolean(process.env.CI)

// The sample back end writes its times as a clock on its wall shows them: it has to hang beside the phone.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig({
  testDir: 'tests',
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  workers: availableParallelism(), // '100%' also counts cores that others were given
  forbidOnly: isUnattended,
  retries: isUnattended ? 1 : 0,
  reporter: 'list',
  timeout: process.env.LATE ? 180_000 : 60_000, // the longest take 12 s, and five times as long beside other work
  expect: { timeout: 10_000 },
  use: {
    launchOptions: {
      executablePath: findBrowser(),
      args: [
        // Every core has a browser of its own: none is left for helpers of their engines.
        '--js-flags=--single-threaded',
        // Scripts that are compiled while they arrive are compiled anew at each start of the app. Only the last switch of
        // this name counts: PaintHolding stood in the runner's own.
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
    // Recording costs a third of the time: `--trace on` records the journeys that are looked into.
    trace: 'off',
  },
})
