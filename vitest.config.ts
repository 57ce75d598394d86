import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

export default defineConfig(environment => mergeConfig(app(environment), {
  cacheDir: 'node_modules/.cache/vitest',
  test: {
    include: ['{src,sample-portal}/**/*.test.ts'],
    // For busy machines: the sample back end makes its world at the first call, which may stand in a hook.
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
}))
