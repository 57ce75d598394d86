/*
 * Recognises banks by account number, lists and binds bank cards, and opens fund accounts for
 * companies. Binding a card and opening an account share the check of the user's rights and the
 * check of the card, and both write only after the last check has passed. The accounts themselves
 * are kept in accounts.ts; a card refers to one by `account_id`.
 */
import type { BankCard, BankInfo, NewBankCard, NewEnterpriseFundAccount, NewFundAccount } from '@/api/records/funds'
import { moment } from '../../clock'
import { outcomes } from '../../outcomes'
import { answer, get, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { findOwnerProblem } from '../accounts/companies'
import { accountOf, accounts, noAccount, openAccount } from './accounts'

/** Invented banks, recognised by the first digits of their account numbers. */
const banks: (BankInfo & { prefix: string })[] = [
  { prefix: '6222', bank_name: '塞北银行', bank_code: '999205000016', card_type: '储蓄卡' },
  { prefix: '6217', bank_name: '漠川农商银行', bank_code: '999205000024', card_type: '储蓄卡' },
  { prefix: '6228', bank_name: '岱岭银行', bank_code: '999161000032', card_type: '储蓄卡' },
  { prefix: '15', bank_name: '塞北银行', bank_code: '999205000016', card_type: '对公账户' },
  { prefix: '06', bank_name: '漠川农商银行', bank_code: '999205000024', card_type: '对公账户' },
  { prefix: '8', bank_name: '岱岭银行', bank_code: '999161000032', card_type: '对公账户' },
]

const isAccountNumber = (number: unknown): number is string => /^\d{10,30}$/.test(String(number))

/**
 * No prefix is the beginning of another, so at most one entry matches. The order of `banks` still
 * matters to the sample cards below, which pick entries by position.
 */
const bankOf = (number: unknown) => isAccountNumber(number) ? banks.find(({ prefix }) => number.startsWith(prefix)) : undefined

get('/ali_bank_business/get_bank_info', ({ query }) => {
  if (!query.bankNo)
    return refuse('请输入银行卡号')
  const bank = bankOf(query.bankNo)
  if (!bank)
    return refuse('查不到该卡号的开户行，请核对卡号')
  // The prefix only serves the lookup and isn't part of the answer.
  const { prefix, ...info } = bank
  return answer(info satisfies BankInfo)
})

// ---- Cards of an account

export interface BoundCard extends BankCard {
  /**
   * Stays on the server: the card list removes it before answering.
   */
  account_id: number
}

function cardOf(account_id: number, number: string, bank: string, type: string): Omit<BoundCard, 'id'> {
  return { account_id, bindAcctNo: number, bindBankName: bank, bindBankType: type, bindBankUrl: `logo/${bank}.png` }
}

/**
 * Company 2003 gets two cards, a 储蓄卡 and a 对公账户, with the ids 20030 and 20031. The others get one
 * 对公账户 each: for 2011, 2011 % 3 = 1 picks `banks[4]`. Prefix and 15 digits stay within the length
 * that `isAccountNumber` accepts.
 */
const cards = collection<BoundCard>('bank cards', () => accounts.all().flatMap(({ id }) =>
  (id === 2003 ? banks.slice(2, 4) : [banks[3 + id % 3]!]).map(({ prefix, bank_name, card_type }, i) =>
    ({ id: id * 10 + i, ...cardOf(id, prefix + new Random(`card ${id} ${i}`).digits(15), bank_name, card_type) }))))

export const cardsOf = (account: { id: number }) => cards.where(({ account_id }) => account_id === account.id)

get('/fund_account/get_member_bind_card_list', ({ company }) => {
  const account = accountOf(company?.id)
  return account ? answer(cardsOf(account).map(({ account_id, ...card }) => card)) : refuse(noAccount)
})

const checkOf = outcomes('银行核验', { 持卡人: ['本人', '他人'] })

/** What is wrong with a new card; only the holder's own cards are accepted. */
function findCardProblem(number: unknown, bankCode: unknown): string | undefined {
  if (!isAccountNumber(number))
    return '银行账户有误，请核对后重新输入'
  const bank = bankOf(number)
  // A number with an unknown prefix has no code to compare with, so it passes this step.
  if (bank && bank.bank_code !== bankCode)
    return '开户行行号与银行账户不一致'
  // Searches the cards of all accounts, so a number can't be bound to a second account either.
  if (cards.find(({ bindAcctNo }) => bindAcctNo === number))
    return '该银行卡已绑定，请勿重复绑定'
  // Asked last, so the outcome is needed only for a card that has passed the other checks.
  return checkOf('持卡人') === '他人' ? '银行卡户名与账户信息不一致，请使用本人或本企业的银行卡' : undefined
}

const findRightsProblem = ({ user, company }: UserCall) => findOwnerProblem(user, company, '绑定银行卡')

post('/fund_account/add_member_bind_card', (call) => {
  const { company, body } = call
  const { bindAcctNo, bindBankName, bindBankNo, card_type } = body as NewBankCard
  const account = accountOf(company?.id)
  // Without an account, neither check runs. The rights come before the card, so a user who may not
  // bind cards learns nothing about the number.
  const problem = account ? findRightsProblem(call) ?? findCardProblem(bindAcctNo, bindBankNo) : noAccount
  if (problem)
    return refuse(problem)
  cards.add(cardOf(account!.id, bindAcctNo, bindBankName, card_type))
  return answer(null, '绑定成功')
})

// ---- Opening an account

/** Why an account can't be opened with this form. */
function findOpeningProblem({ company }: UserCall, form: NewFundAccount & Partial<NewEnterpriseFundAccount>, isPersonal: boolean): string | undefined {
  if (!company?.id_card_photo_a)
    return '请先完善企业资料'
  // Looks for the company's own account by its id, without the fallback of `accountOf`.
  if (accounts.get(company.id))
    return '该企业已开通资金账户'
  if (isPersonal !== (company.main_business === '主营个人业务'))
    return '开户类型与企业类型不一致'
  // Written as eight digits like the dates of the form, so that comparing the texts compares the
  // dates: "20260105" < "20260106".
  const today = moment().slice(0, 10).replaceAll('-', '')
  // The pattern is tested first, because the comparisons hold only for texts of eight digits. A
  // certificate that becomes valid today is accepted, as is one that expires today.
  if (![form.certValidDt, form.certInvalidDt].every(date => /^\d{8}$/.test(date)) || form.certValidDt > today)
    return '证件有效期有误，请核对证件'
  if (form.certInvalidDt < today)
    return '证件已过期，请更换有效证件'
  if (!isPersonal && (form.comName !== company.enterprise_name || form.certNo !== company.enterprise_unified_code || form.legalCertNo !== company.legal_person_id_card))
    return '企业信息与营业执照不一致'
  if (!/^1\d{10}$/.test(form.mobileNo))
    return '银行预留手机号有误'
  return findCardProblem(form.bindAcctNo, form.bindBankNo)
}

const open = (isPersonal: boolean) => (call: UserCall) => {
  const { company, body } = call
  const problem = findRightsProblem(call) ?? findOpeningProblem(call, body, isPersonal)
  if (problem)
    return refuse(problem)
  const { id, company_name } = company!
  // The card check has already read `cards` and so created the sample cards. If the account were
  // opened before that, it would get an invented card as well.
  openAccount(id, company_name)
  // The account has the id of the company, so the card can use it directly. The type comes from
  // the recognised bank; for an unknown one, the kind of account decides.
  cards.add(cardOf(id, body.bindAcctNo, body.bindBankName, bankOf(body.bindAcctNo)?.card_type ?? (isPersonal ? '储蓄卡' : '对公账户')))
  return answer(null, '开通成功')
}

post('/fund_account/add_personal_fund_account', open(true))
post('/fund_account/add_enterprise_fund_account', open(false))
