import { expect, it, vi } from 'vitest'

/**
 * Areas of a domain may need each other, so any of them can be the first that is read. One that uses another while it
 * loads then finds nothing there, and takes its endpoints down.
 */
it.each(Object.entries(import.meta.glob(['./*/*.ts', '!**/*.test.ts'])))('%s can be loaded first', async (_, load) => {
  vi.resetModules()
  await expect(load()).resolves.toBeDefined()
})
