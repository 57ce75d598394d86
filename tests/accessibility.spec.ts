import { readdirSync } from 'node:fs'
import { findAccessibilityProblems } from './accessibility'
import { expect, test } from './journey'

const samples = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter(file => file.endsWith('.samples.vue'))
  .map(file => `parts/${file.replaceAll('\\', '/').replace('.samples.vue', '')}`)
  .sort()
const groups = 4

for (let group = 0; group < groups; group++) {
  test(`the component gallery has readable texts and buttons large enough to tap, ${group + 1} of ${groups}`, async ({ app }) => {
    test.slow()
    await app.page.setViewportSize({ width: 390, height: 2400 })
    await app.signIn()
    app.allow(/sample\/media/) // some samples show a missing picture on purpose
    const problems: Record<string, string[]> = {}
    for (const address of samples.filter((_, place) => place % groups === group)) {
      await app.open(address)
      await app.settle()
      const found = await app.top.evaluate(findAccessibilityProblems)
      if (found.length)
        problems[address] = found
    }
    expect(problems).toEqual({})
  })
}
