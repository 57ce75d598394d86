import { expect, it } from 'vitest'
import { toDemandForm } from '../../components/demand'
import { findSourceFormProblem, findStockProblem, fullList, readSourceForm, shortList, toSourceForm } from './sources'

it.each([
  [[300, 400], '1000', '您要的量超库存啦，调整需求量或补库存才能顺利采购哦～'],
  [[300, 400], '700', undefined],
  [[300, undefined], '1000', undefined],
  [[300, 400], '', '先填需求量，系统好分配库存哦～'],
  [[0, 0], '', undefined],
])('compares stocks %s with a demand of "%s"', (stocks, totalDemand, problem) => {
  expect(findStockProblem(stocks.map((inventory, id) => ({ id, name: '煤', inventory })), totalDemand)).toBe(problem)
})

it('requires the demanded indicators that the form shows', () => {
  const { demand } = toDemandForm()
  Object.assign(demand, { heat_value: '5000', moisture_content: '12' })
  const form = { ...toSourceForm(), name: '混煤', heat_value: '4800' }
  expect(findSourceFormProblem(form, shortList, demand)).toBeUndefined()
  expect(findSourceFormProblem(form, fullList, demand)).toEqual({ message: '请输入水分', field: '水分' })
  expect(findSourceFormProblem({ ...form, heat_value: '0' }, shortList, demand)?.message).toBe('请输入热值')
  expect(readSourceForm({ ...form, inventory: '300', price: '.' }, 1, false)).toEqual({ id: 1, name: '混煤', heat_value: 4800 })
})
