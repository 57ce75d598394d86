import { readdirSync, readFileSync } from 'node:fs'
import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

const tests = ['src', 'sample-portal', 'build'].flatMap(folder =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.test.ts')).map(file => `${folder}/${file}`))
/** A test that replaces modules needs its own, and the sample back end begins with what its loaded areas bring. */
const needsOwnModules = (file: string) => file.startsWith('sample-portal') || readFileSync(file, 'utf8').includes('vi.mock(')

export default defineConfig(environment => mergeConfig(app(environment), {
  cacheDir: 'node_modules/.cache/vitest',
  test: {
    pool: 'threads',
    // Loading modules anew for every file takes longer than all tests.
    projects: [
      { extends: true, test: { name: 'own modules', include: tests.filter(needsOwnModules) } },
      { extends: true, test: { name: 'shared modules', include: tests.filter(file => !needsOwnModules(file)), isolate: false } },
    ],
    // These only end what hangs. On a busy machine the journeys go first, and the sample back end makes its world at the first call.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    expect: { poll: { timeout: 60_000 } },
  },
}))
