import { describe, expect, it } from 'vitest'
import { firstPath, homeQualityText, mallQualityText, recordText, shownChange, taxNote, viewsText } from './goods-text'

describe('what a goods card says', () => {
  it.each([
    [undefined, ''],
    [0, ''],
    [100, '100人浏览'],
    [101, '100+人浏览'],
    [150, '200+人浏览'],
    [999, '1000+人浏览'],
    [1000, '1k+人浏览'],
    [9999, '10k+人浏览'],
    [15_000, '2w+人浏览'],
  ])('counts %s views as "%s"', (count, text) => expect(viewsText(count)).toBe(text))

  it('notes the tax on every price but the one of a single invoice', () => {
    expect(['一票', '两票', undefined].map(settlement_mode => taxNote({ settlement_mode }))).toEqual(['', '(含税)', '(含税)'])
  })

  it.each([
    ['自营商家', 12.5, 13],
    ['自营商家', -12.5, -13],
    ['自营商家', 0, undefined],
    ['诚信商家', 30, undefined],
  ])('shows for %s with a change of %s: %s', (goods_type, gains, shown) => expect(shownChange({ goods_type, gains })).toBe(shown))

  const values = { calorific_value: 5500, lower_calorific_value: 5200, sulfur_value: 0.4, produce_type: '水洗', bond_value: 80 }
  it.each([
    ['块煤', '5500kCal/kg · 0.4% · 水洗', '5500kCal/kg'],
    ['原粉煤', '', '5500kCal/kg'],
    ['煤泥', '5200kCal/kg', '5200kCal/kg'],
    ['焦煤', '粘结指数 80%', '粘结指数 80%'],
    ['地图', '', ''],
  ])('describes %s as "%s" in the mall and as "%s" on the home page', (product_type, mall, home) => {
    expect([mallQualityText({ ...values, product_type }), homeQualityText({ ...values, product_type })]).toEqual([mall, home])
  })

  it('says nothing in place of a missing value', () => {
    expect([mallQualityText({ product_type: '籽煤', sulfur_value: 0.4 }), mallQualityText({ product_type: '煤泥' }), mallQualityText({ product_type: '焦煤' }), homeQualityText({ product_type: '块煤' })]).toEqual(['0.4%', '', '', ''])
  })
})

it('takes the first of several pictures', () => {
  expect([firstPath('a/1.jpg,a/2.jpg'), firstPath(''), firstPath(null)]).toEqual(['a/1.jpg', '', ''])
})

it('leaves out all phone numbers when goods are recorded', () => {
  const goods = { id: 7, contact_phone: '13800000003', sellerCompany: { name: '煦川煤业', supplier_phone: '13800000004' } }
  expect(JSON.parse(recordText(goods))).toEqual({ id: 7, sellerCompany: { name: '煦川煤业' } })
})
