import { readdirSync, readFileSync } from 'node:fs'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

const tests = ['src', 'sample-portal', 'build'].flatMap(folder =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.test.ts')).map(file => `${folder}/${file}`))
/**
 * Tests that mock modules need their own copies of them. So do the tests of the sample back end, because its data depends on the
 * areas that have been loaded.
 */
const needsOwnModules = (file: string) => file.startsWith('sample-portal') || readFileSync(file, 'utf8').includes('vi.mock(')

export default defineConfig(environment => mergeConfig(app(environment), {
  cacheDir: 'node_modules/.cache/vitest',
  test: {
    pool: 'threads',
    // Loading all modules again for every file would take longer than the tests themselves.
    projects: [
      { extends: true, test: { name: 'own modules', include: tests.filter(needsOwnModules) } },
      { extends: true, test: { name: 'shared modules', include: tests.filter(file => !needsOwnModules(file)), isolate: false } },
    ],
    // These timeouts only stop tests that hang. On a busy machine the journeys have priority, and the sample back end creates its
    // data at the first request.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    expect: { poll: { timeout: 60_000 } },
  },
}))
