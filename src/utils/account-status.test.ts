/*
 * Checks the texts and routes that an account shows for its membership and its certification. The
 * membership cases pass a fixed time, so they don't depend on the day they run.
 */
import { expect, it } from 'vitest'
import type { BuyerCompany, CompanyVipOrder, UserInfo } from '@/api/records/user'
import { readCertification, readMembership } from './account-status'

/**
 * The cast lets a case give only the fields that matter to it.
 */
const userWith = (more: object) => ({ id: 1, ...more }) as UserInfo

// The clock stands at 09:00 on 2027-01-03: an end later that day still holds, one nine hours
// earlier has expired. A text that is no date counts as no membership.
it.each([
  [undefined, false, '开通后查看全部报价'],
  ['none', false, '开通后查看全部报价'],
  ['2027-01-03 23:59:59', true, '有效期至 2027-01-03'],
  ['2027-01-02 23:59:59', false, '已于 2027-01-02 到期'],
])('reads a membership until %s', (vip_finish_time, holds, text) => {
  expect(readMembership(userWith({ vip_finish_time }), new Date('2027-01-03T09:00:00'))).toEqual({ holds, text })
})

const forms = '/subPackages/mine-package/register'
/**
 * `id_card_photo_a` is what makes the documents complete; without it `readCertification` leads to
 * a registration form.
 */
const complete = { id: 7, self_support: '企业', id_card_photo_a: 'card.png' } as BuyerCompany
/**
 * The text shows the part after ～, here 2027-02-01.
 */
const order = { status: '已付款', order_time: '2026-02-01～2027-02-01' } as CompanyVipOrder

it.each<[string, Partial<UserInfo>, string, string]>([
  ['without a company', {}, '注册企业后可认证', `${forms}/register`],
  ['with a shop of one person, without documents', { buyerCompany: { id: 7, self_support: '个人' } as BuyerCompany }, '企业资料待完善', `${forms}/register-individual?company_id=7`],
  ['with a company of no known kind', { buyerCompany: { id: 7 } as BuyerCompany }, '企业资料待完善', `${forms}/register?company_id=7`],
  ['with a company that isn\'t certified', { buyerCompany: complete, imBuyerCompanyVip: '' }, '认证后优先展示', '/pages/certified-enterprise/certified-enterprise'],
  ['with a certified company', { buyerCompany: complete, imBuyerCompanyVip: order }, '有效期至 2027-02-01', '/pages/certified-enterprise/certified-enterprise'],
])('leads a user %s to the next step', (_, user, text, route) => {
  expect(readCertification(userWith(user))).toMatchObject({ text, route })
})
