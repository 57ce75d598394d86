import { expect, it } from 'vitest'
import type { BuyerCompany } from '@/api/records/user'
import { nextStepPage, stateFromCompany } from './states'

const company = (change: object) => ({ id: 7, self_support: '个体工商户', id_card_photo_a: '', ...change }) as BuyerCompany
const register = '/subPackages/mine-package/register/register'

it.each([
  [undefined, 'Unregistered', `${register}?pageFrom=fundsmanagement`],
  [company({}), 'StoreIncomplete', `${register}-individual-business?company_id=7&pageFrom=fundsmanagement-perfect`],
  [company({ self_support: '企业' }), 'StoreIncomplete', `${register}-enterprise?company_id=7&pageFrom=fundsmanagement-perfect`],
  [company({ self_support: '合作社' }), 'StoreIncomplete', `${register}?company_id=7&pageFrom=fundsmanagement`],
] as const)('finds the next step for a company %j in the state %s', (company, state, way) => {
  expect(stateFromCompany(company)).toBe(state)
  expect(nextStepPage(state, company)).toBe(way)
})

it('has no next step if the documents have been added meanwhile', () => {
  const complete = company({ id_card_photo_a: 'a.jpg' })
  expect([stateFromCompany(complete), nextStepPage('StoreIncomplete', complete)]).toEqual([undefined, undefined])
})
