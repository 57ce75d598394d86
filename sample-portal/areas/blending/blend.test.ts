import { expect, it } from 'vitest'
import type { Coal, Demand } from './blend'
import { blend, findObstacle, findUnmet } from './blend'

const coal = (name: string, heat: number, sulfur: number, price: number, ash?: number, stock?: number): Coal => ({ name, heat, sulfur, price, stock, more: { ash } })
const demand = (more: Partial<Demand> = {}): Demand => ({ heat: 5000, tolerance: 50, maxSulfur: 0.8, preferences: [], ...more })
const ash = (value: number): Demand => demand({ preferences: [{ field: 'ash', label: '灰分', value, is: 'most' }] })

const clean = coal('低硫', 5600, 0.4, 640, 8)
const cheap = coal('高硫', 5000, 1.4, 430, 20)
const weak = coal('低热', 4000, 0.6, 360, 14)

it.each<[string, Coal[], Partial<Demand>, string]>([
  ['heat too low', [weak, cheap], { heat: 5400 }, '最高只能配到5000kCal/kg，达不到5350kCal/kg'],
  ['heat too high', [clean, cheap], { heat: 4800 }, '最低也有5000kCal/kg，超过4850kCal/kg'],
  ['sulfur', [weak, cheap], { maxSulfur: 0.5 }, '硫分最低只能配到1.36%，高于可接受的0.5%'],
  ['stocks', [{ ...clean, stock: 300 }, { ...weak, stock: 600 }], { tons: 1000 }, '库存不够配出1000吨'],
])('says why no blend is possible: %s', (_, coals, more, text) => {
  expect(blend(coals, demand(more))).toBeUndefined()
  expect(findObstacle(coals, demand(more))).toContain(text)
})

it('meets a preference for less ash if possible, and otherwise says what the ash content is', () => {
  const coals = [clean, cheap, weak]
  const cheapest = blend(coals, demand())!
  const cleaner = blend(coals, ash(11))!
  expect(cleaner).not.toEqual(cheapest)
  expect(findUnmet(coals, cleaner, ash(11).preferences)).toEqual([])
  expect(blend(coals, ash(5))).toEqual(cheapest)
  expect(findUnmet(coals, cheapest, ash(5).preferences)[0]).toMatch(/^灰分[\d.]+%，高于需求的5%。$/)
  expect(findUnmet([clean, { ...cheap, more: {} }, weak], cheapest, ash(5).preferences)).toEqual(['有煤源没有填写灰分，无法核对。'])
})
