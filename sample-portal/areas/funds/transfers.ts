/*
 * Moves money in and out of a company's fund account and shows the resulting ledger. A withdrawal
 * passes the checks on account, card and amount, then the payment password, and is booked as
 * pending; the control panel then plays the bank and either completes or returns it. The ledger
 * routes read the same movements for totals, monthly lists and receipts. groupByDay is shared with
 * the credit movements.
 */
import { randomUUID } from 'node:crypto'
import type { FundFlowMonth, FundFlowTotals, MerchantAccount } from '@/api/records/funds'
import { control } from '../../control'
import { documents } from '../../documents'
import { isAmount, moneyText, sum } from '../../money'
import { answer, get, post, refuse } from '../../portal'
import { accountOf, accounts, book, describe, give, movements, movementsOf, noAccount, release, withdraw } from './accounts'
import type { Account, Movement } from './accounts'
import { cardsOf } from './cards'
import { findPasswordProblem } from './passwords'

// ---- Deposits by bank transfer

get('/fund_account/get_merchant_account', () => answer({
  fundAcctName: 'Kalvora平台资金专户',
  fundAcctNo: '2000999000012345678',
  bankName: '渤海银行鄂尔多斯分行营业部',
} satisfies MerchantAccount))

/** Makes the back end read the balance from the bank. Here the balance is always up to date. */
get('/fund_account/get_fund_account_balance_qry_r', ({ company }) => accountOf(company?.id) ? answer() : refuse(noAccount))

control('资金账户', {
  rows: () => accounts.all(),
  title: ({ sub_acct_name }) => sub_acct_name,
  state: account => `可用￥${moneyText(describe(account).residue_amount)}`,
  actions: {
    转账到账: { question: '到账金额（元）', run: ({ id }, yuan) => book(give(id, Number(yuan) || 0, '银行转账充值')) },
  },
})

// ---- Withdrawals to the holder's own cards

const fee = '0.00'

interface Payload { id: unknown; amount: string; password?: unknown }

/**
 * Ids are compared as text, so a number and its string form both match. Searching the account's
 * own cards alone means a card of another company isn't found.
 */
const cardFor = (account: Account, { id }: Payload) => cardsOf(account).find(card => String(card.id) === String(id))

function findProblem(account: Account | undefined, payload: Payload): string | undefined {
  if (!account)
    return noAccount
  if (!cardFor(account, payload))
    return '请选择本企业已绑定的银行卡'
  // This has to come before the comparison with the balance: text that isn't a number becomes NaN,
  // which is never greater than anything and would pass as affordable.
  if (!isAmount(payload.amount))
    return '提现金额有误，最多两位小数'
  // An amount equal to the balance is allowed, so an account can be emptied.
  return Number(payload.amount) > Number(describe(account).residue_amount) ? '可提现余额不足' : undefined
}

post('/fund_account/get_cash_out_fee', ({ company, body }) => {
  const problem = findProblem(accountOf(company?.id), body)
  return problem ? refuse(problem) : answer(fee)
})

function payOut(account: Account, payload: Payload) {
  // Call this after findProblem has passed, since the card is taken to exist.
  const { bindBankName, bindAcctNo } = cardFor(account, payload)!
  // The random purpose sets this withdrawal apart from others of the same amount, and a return by
  // the bank hands the same purpose to release.
  return book(withdraw(account.id, payload.amount, `withdrawal ${randomUUID()}`, `提现至${bindBankName}（${bindAcctNo.slice(-4)}）`))
}

post('/fund_account/add_member_withdrawal_order', ({ company, body }) => {
  const account = accountOf(company?.id)
  // Each step runs only if the one before found no problem. A wrong card or amount therefore costs
  // no password try, and money moves last.
  const problem = findProblem(account, body) ?? findPasswordProblem(company!.id, body.password) ?? payOut(account!, body)
  return problem ? refuse(problem) : answer(null, '提现申请已提交')
})

control('提现', {
  rows: () => movements.where(({ buyer_flow_type }) => buyer_flow_type === '提现中'),
  title: ({ account_id, remarks }) => `${accounts.get(account_id)!.sub_acct_name} ${remarks}`,
  state: ({ trade_amount }) => `￥${moneyText(trade_amount)}`,
  actions: {
    银行已付款: { run: one => one.buyer_flow_type = '出金' },
    银行退回: {
      run: (one) => {
        // The changed type takes the row off this list, so it can't be returned twice, and keeps
        // it out of the withdrawal total.
        one.buyer_flow_type = '冻结'
        book(release(one.account_id, one.trade_amount, one.purpose!, `${one.remarks}被银行退回`))
      },
    },
  },
})

// ---- The ledger

const totalsOf = (list: Movement[]): FundFlowTotals => {
  // Pending withdrawals, freezes and releases count in neither total.
  const total = (kind: Movement['buyer_flow_type']) => sum(list.filter(({ buyer_flow_type }) => buyer_flow_type === kind), ({ trade_amount }) => trade_amount)
  return { deposit_amount: total('入金'), withdrawal_amount: total('出金') }
}

get('/fund_flow_order/get_fund_flow_order_group', ({ company }) => {
  const account = accountOf(company?.id)
  return account ? answer(totalsOf(movementsOf(account))) : refuse(noAccount)
})

/** The rows of a month grouped by day, newest first; undefined for a month without rows. */
export function groupByDay<Row extends { create_time: string }>(rows: readonly Row[]) {
  if (!rows.length)
    return undefined
  // Reversing a copy first matters for equal times: the sort is stable, so of two rows in the same
  // moment the one added later comes first.
  const newestFirst = [...rows].reverse().sort((a, b) => b.create_time.localeCompare(a.create_time))
  // A Set keeps the order of insertion, so the days stay newest first. The label drops leading
  // zeros: 2025-03-07 becomes 3月7日.
  const days = new Set(newestFirst.map(({ create_time }) => create_time.slice(0, 10)))
  return [...days].map(day => ({
    date: `${Number(day.slice(5, 7))}月${Number(day.slice(8))}日`,
    list: newestFirst.filter(({ create_time }) => create_time.startsWith(day)),
  }))
}

get('/fund_flow_order/get_fund_flow_order_list', ({ company, query: { time = '' } }) => {
  const account = accountOf(company?.id)
  if (!account)
    return refuse(noAccount)
  // Without a time the prefix is a bare dash, which no date starts with, so the month comes out
  // empty.
  const own = movementsOf(account).filter(({ create_time }) => create_time.startsWith(`${time}-`))
  const shown = own.map(({ account_id, purpose, ...movement }) => movement)
  return answer({ ...totalsOf(own), list: groupByDay(shown) } satisfies FundFlowMonth)
})

get('/fund_flow_order/get_admin_receipt_receipt', ({ company, query }) => {
  const account = accountOf(company?.id)
  const movement = account && movementsOf(account).find(({ id }) => String(id) === query.id)
  // Freezes and releases stay inside the account and have no receipt. A movement of another
  // company isn't found above and ends here too.
  if (!movement || ['冻结', '解冻'].includes(movement.buyer_flow_type))
    return refuse('该笔流水没有回执单')
  // Each request stores a new document under its own key, even for the same movement.
  const key = `receipt/${randomUUID()}.pdf`
  documents.set(key, [
    movement.buyer_flow_type === '提现中' ? '渤海银行业务受理回单' : '渤海银行电子回单',
    `流水单号：${movement.order_num}`,
    `账户名称：${account.sub_acct_name}`,
    `交易时间：${movement.create_time}`,
    `交易类型：${movement.buyer_flow_type}`,
    `交易金额：人民币${moneyText(movement.trade_amount)}元`,
    `摘要：${movement.remarks}`,
  ])
  return answer(key)
})
