import { expect, it } from 'vitest'
import { readAssay } from './laboratory'

it('begins with the bond value of coking coal, shows a value of 0, and shows the whole report on request', () => {
  const report = { r_qnet_ar: 5200, r_st_ar: 0, r_var: null, r_st_ad: 0.6 }
  const lump = readAssay({ product_type: '块煤', moisture_value: 11.1 }, report)
  expect(lump.map(([, value]) => value)).toEqual(['5200', '0', '-', '11.1', '-'])
  expect(readAssay({ product_type: '焦煤', bond_value: 58, moisture_value: 11.1 }, report)).toEqual([['粘结指数（%）', '58'], ...lump])
  expect(readAssay({ product_type: '块煤', moisture_value: 11.1 }, report, true).slice(5, 7)).toEqual([
    ['空气干燥基全硫St,ad（%）', '0.6'],
    ['空气干燥基挥发分Vad（%）', '-'],
  ])
})
