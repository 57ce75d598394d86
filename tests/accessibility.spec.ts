import { readdirSync } from 'node:fs'
import { findAccessibilityProblems } from './accessibility'
import { expect, test } from './journey'

const samples = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.samples.vue'))
  .map(file => `parts/${file.replaceAll('\\', '/').replace('.samples.vue', '')}`)
  .sort()
const groups = 4

for (let group = 0; group < groups; group++) {
  test(`shared parts can be read in the sun and met with a thumb, ${group + 1} of ${groups}`, async ({ app }) => {
    test.slow()
    await app.page.setViewportSize({ width: 390, height: 2400 })
    await app.signIn()
    app.allow(/sample\/media/) // some samples show what becomes of a picture that isn't there
    const flaws: Record<string, string[]> = {}
    for (const address of samples.filter((_, place) => place % groups === group)) {
      await app.open(address)
      await app.settle()
      const found = await app.top.evaluate(findAccessibilityProblems)
      if (found.length)
        flaws[address] = found
    }
    expect(flaws).toEqual({})
  })
}
