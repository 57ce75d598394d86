/*
 * Runs chooseAgain through a table of situations and compares the key of the option it returns,
 * starting from an untagged choice of YEAR unless a row gives another. Rows with a pending order
 * are run a second time without it, with the first result as the previous choice.
 */
import { expect, it } from 'vitest'
import type { VipPlanCode, VipPlanOption } from '@/api/records/membership'
import type { Choice } from './plan-cards'
import { chooseAgain } from './plan-cards'

/**
 * Only `key` is filled in, since chooseAgain reads nothing else of a plan.
 */
const all = (['HALF_YEAR', 'YEAR', 'CONTINUOUS_YEAR'] as const).map(key => ({ key }) as VipPlanOption)
const byUser = (key: VipPlanCode): Choice => ({ key, by: 'user' })

it.each<[string, { plans?: VipPlanOption[]; pending?: VipPlanCode; refundable?: VipPlanCode; before?: Choice; chosen?: VipPlanCode }]>([
  ['one year at first', { chosen: 'YEAR' }],
  ['the first plan where a year isn\'t sold', { plans: all.slice(0, 1), chosen: 'HALF_YEAR' }],
  ['what the user chose', { before: byUser('HALF_YEAR'), chosen: 'HALF_YEAR' }],
  ['the plan of a pending order', { pending: 'HALF_YEAR', refundable: 'YEAR', chosen: 'HALF_YEAR' }],
  ['nothing when that plan is gone', { plans: all.slice(1), pending: 'HALF_YEAR', chosen: undefined }],
  ['the plan of a refundable order', { refundable: 'HALF_YEAR', chosen: 'HALF_YEAR' }],
  ['a year again once that was given back', { before: { key: 'HALF_YEAR', by: 'refund' }, chosen: 'YEAR' }],
  ['what the user has tapped before a refundable order was known', { refundable: 'HALF_YEAR', before: byUser('YEAR'), chosen: 'YEAR' }],
])('chooses %s', (_, { plans = all, pending, refundable, before = { key: 'YEAR' }, chosen }) => {
  const buyerVipOrder = pending && { id: 1, order_price: 1, membership_plan_code: pending }
  const { option, ...choice } = chooseAgain({ list: plans, buyerVipOrder }, refundable, before)
  expect(option?.key).toBe(chosen)
  // Skipped where the ordered plan is gone: `option` is undefined there, while the call without
  // the order would fall back to YEAR.
  if (pending && option)
    expect(chooseAgain({ list: plans }, undefined, choice).option).toBe(option) // the order was cancelled
})
