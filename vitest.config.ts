import { readdirSync, readFileSync } from 'node:fs'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

const tests = ['src', 'sample-portal', 'build'].flatMap(folder =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.test.ts')).map(file => `${folder}/${file}`))
/** Tests that mock modules can't share them, nor can those of the sample back end: its first records depend on the areas that are loaded. */
const needsOwnModules = (file: string) => file.startsWith('sample-portal') || readFileSync(file, 'utf8').includes('vi.mock(')

export default defineConfig(environment => mergeConfig(app(environment), {
  cacheDir: 'node_modules/.cache/vitest',
  test: {
    pool: 'threads',
    // Loading the modules again for every file would take longer than all the tests.
    projects: [
      { extends: true, test: { name: 'own modules', include: tests.filter(needsOwnModules) } },
      { extends: true, test: { name: 'shared modules', include: tests.filter(file => !needsOwnModules(file)), isolate: false } },
    ],
    // These limits only end tests that hang. The first call to the sample back end creates many records, and in `npm test` the
    // journeys have priority.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    expect: { poll: { timeout: 60_000 } },
  },
}))
