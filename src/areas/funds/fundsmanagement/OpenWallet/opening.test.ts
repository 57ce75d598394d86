/*
 * Tests the form for opening a funds account: which problem is reported first, and what is sent.
 * Each form is built from `emptyOpening`, then `filled`, then a change, so that a case names only
 * what differs from a valid form.
 */
import { expect, it } from 'vitest'
import type { BuyerCompany } from '@/api/records/user'
import type { OpeningForm } from './opening'
import { emptyOpening, findProblem, toEnterpriseAccount, toPersonalAccount } from './opening'

const person = { main_business: '主营个人业务', legal_person: '郝春生', legal_person_id_card: '1' } as BuyerCompany
const firm = { ...person, main_business: '主营企业业务', enterprise_name: '禾嶂能源', enterprise_unified_code: '91' } as BuyerCompany
const filled: Partial<OpeningForm> = { validFrom: '2024-03-05', validUntil: '2034-03-05', account: '62', bankName: '塞北银行', bankCode: '99', phone: '13800000002' }

// Each row has the expected message and change for a person, then for a company. Whatever is left
// out for the company is taken from the person, and an empty message means no problem. Two fields
// are often emptied together to check which is reported first. A phone number of ten digits is
// refused only for a person.
it.each([
  ['', {}],
  ['请选择生效日期', { validFrom: '', phone: '' }],
  ['请选择失效日期', { validUntil: '', account: '' }],
  ['', { validUntil: '', longTerm: true }],
  ['请输入账户', { account: '', bankName: '' }, '请输入手机号', { phone: '', account: '' }],
  ['请输入开户行行号', { bankCode: '', phone: '' }, '请输入开户行', { bankName: '', bankCode: '' }],
  ['请输入银行预留手机号', { phone: '' }, '请输入手机号'],
  ['请输入正确的手机号', { phone: '1380000000' }, ''],
] as [string, Partial<OpeningForm>, string?, Partial<OpeningForm>?][])('the first problem of a personal account: %s', (problem, change, ofFirm = problem, firmChange = change) => {
  expect(findProblem({ ...emptyOpening(person), ...filled, ...change }, person)?.message ?? '').toBe(problem)
  expect(findProblem({ ...emptyOpening(firm), ...filled, ...firmChange }, firm)?.message ?? '').toBe(ofFirm)
})

it('sends the registered name of the company, not the one that was typed', () => {
  // With `longTerm` set and no end date, the fixed date 20991230 is expected.
  const form = { ...emptyOpening(firm), ...filled, longTerm: true, validUntil: '', accountHolderName: '别的公司' }
  expect(toEnterpriseAccount(form, firm)).toEqual({
    certValidDt: '20240305',
    certInvalidDt: '20991230',
    comName: '禾嶂能源',
    certNo: '91',
    bindBankNo: '99',
    bindBankName: '塞北银行',
    mobileNo: '13800000002',
    legalRealName: '郝春生',
    legalCertNo: '1',
    bindAcctNo: '62',
  })
  expect(toPersonalAccount({ ...form, validUntil: '2034-03-05' })).not.toHaveProperty('legalCertNo')
})
