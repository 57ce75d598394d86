import { expect, it } from 'vitest'
import { calculatorIndicators, calculatorTotalTonnage, calculatorWeightedMean, findRowProblem, toSourceQuota } from './means'

const rows = (...coals: [value: string, tons: string][]) => coals.map(([qnet_ar, coalWeight]) => ({ qnet_ar, coalWeight }))

it.each([
  [rows(['5000', '100'], ['4000', '100']), 4500],
  [rows(['0.5', '1'], ['0.6', '1']), 0.55],
  [rows(['0.5', '1'], ['0.6', '2']), 0.57],
  [rows(['5000', ''], ['4000', '']), 0],
  [rows(['.', '1'], ['4000', '1']), 0],
])('weighs by tons', (coals, mean) => {
  expect(calculatorWeightedMean(coals, 'qnet_ar')).toBe(mean)
})

it('names the first field that is missing, coal by coal', () => {
  const whole = { qnet_ar: '5000', st_ar: '0', inventory: '100', price: '500', coalWeight: '50' }
  expect(findRowProblem([whole, whole], calculatorIndicators())).toBeUndefined()
  expect(findRowProblem([{ ...whole, coalWeight: '' }, { ...whole, qnet_ar: '' }], calculatorIndicators())?.message).toBe('煤源1中的配煤吨位(吨)不能为空')
  expect(calculatorTotalTonnage([whole, whole])).toBe(100)
})

it('sends all indicators that are shown, including empty ones', () => {
  expect(toSourceQuota([{ price: '500' }], calculatorIndicators().filter(({ key }) => ['price', 'mt'].includes(key)))).toEqual([{ price: '500', mt: '', coalName: '煤源1' }])
})
