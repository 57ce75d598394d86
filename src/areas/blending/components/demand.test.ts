import { expect, it } from 'vitest'
import type { BlendingCoalSource, BlendingDemand } from '@/api/records/blending'
import { findDemandProblem, findSourceProblem, toConstraintRequest, toDemandForm } from './demand'

const form = (demand: Partial<BlendingDemand>, sulfurMax = '') => toDemandForm({ demandState: demand as BlendingDemand, sulfurMax })
const whole = { heat_value: '5000', sulfur_content: '0.8', price: '600' }

it.each([
  ['nothing', {}, '', '请输入热值'],
  ['only a point', { ...whole, heat_value: '.' }, '', '请输入热值'],
  ['no sulfur', { heat_value: '5000' }, '', '请输入硫分'],
  ['a limit below the demanded sulfur, reported before the missing price', { ...whole, sulfur_content: '0.9', price: '' }, '0.8', '最大可接受硫分需要大于当前硫分'],
  ['the same limit, but no price', { ...whole, price: '' }, '0.8', '请输入单价'],
  ['all', whole, '1', undefined],
])('accepts only a complete demand: %s', (_, demand, sulfurMax, problem) => {
  expect(findDemandProblem(form(demand, sulfurMax))?.message).toBe(problem)
})

it('requires the demanded indicators of each coal', () => {
  const coal = (name: string, price: number | string | null): BlendingCoalSource => ({ id: name, name, heat_value: 5000, sulfur_content: '0.5', price })
  expect(findSourceProblem([coal('甲', 500)], form(whole))).toBe('请添加至少两个煤源')
  for (const price of [0, '0', '', null])
    expect(findSourceProblem([coal('甲', 500), coal('乙', price)], form(whole))).toBe('请输入乙的单价')
  expect(findSourceProblem([coal('甲', 500), coal('乙', 0)], form({ ...whole, price: '' }))).toBeUndefined()
})

it('sends numbers, and leaves out what is not demanded', () => {
  const { requirements } = toConstraintRequest(form({ ...whole, ash_content: '.' }, '1.0'), [])
  expect(JSON.parse(JSON.stringify(requirements))).toEqual({ heat_value: 5000, sulfur_content: 0.8, contract_price: 600, ash_content: null, max_sulfur_content: 1, heat_value_tolerance: 50 })
})
