import type { Change } from '../changes.spec'
import type { App } from '../journey'

async function fillIn(app: App) {
  await app.open('subPackages/package-three/coal-blending-new/indicator-entry-coal-source')
  for (const [label, text] of [['煤源名称', '东胜沫煤'], ['热值(kCal/kg)', '5200'], ['硫分(%)', '0.50'], ['单价(元)', '480']] as const)
    await app.top.getByLabel(label).fill(text)
}

export default [
  { name: 'an own coal source is saved', open: fillIn, taps: ['保存煤源'], path: '/ai/coal-source/create', count: async app => (await app.records('own coal sources')).length, done: '保存成功' },
] satisfies Change[]
