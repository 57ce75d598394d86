import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'

it('shows each field of the back end with the same unit everywhere, tons or trucks', () => {
  const places: Record<string, Record<string, string>> = {}
  for (const folder of ['src', 'sample-portal', 'tests']) {
    for (const file of readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(file => /\.(?:ts|vue)$/.test(file))) {
      // Brackets, tags or `unit: '` may stand between the field and its unit.
      for (const [, field, unit] of readFileSync(`${folder}/${file}`, 'utf8').matchAll(/\b([a-z]+(?:_[a-z]+)+)(?:[^\w\u4E00-\u9FFF]|\b(?:unit|b|span|small)\b)*(?:元\/)?([吨车辆])(?![\u4E00-\u9FFF])/g))
        (places[field!] ??= {})[unit!.replace('辆', '车')] = `${folder}/${file}`
    }
  }
  expect(Object.entries(places).filter(([, units]) => Object.keys(units).length > 1)).toEqual([])
})
