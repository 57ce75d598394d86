/*
 * Keeps the credit lines that merchants grant one company and the dated freezes and releases
 * booked against them. The used amount isn't stored: usedOf adds it up from the movements whenever
 * an account page, a control panel row or the check before closing an account asks for it. The
 * panel plays the merchant's part, and its two amount actions go through move, which appends a
 * movement and leaves the line itself unchanged.
 */
import type { CreditAccount, CreditFlowMonth, CreditFlowOrder } from '@/api/records/funds'
import { moment } from '../../clock'
import { control } from '../../control'
import { moneyText, sum, toCents } from '../../money'
import { answer, pageOf, post, refuse } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { suppliers } from '../coal/suppliers'
import { closingObstacles } from '../accounts/users'
import { groupByDay } from './transfers'

/** The credit that a merchant gives a company. The used part is what its movements have frozen and not released. */
interface CreditLine {
  id: number
  company_id: number
  seller_id: number
  credit_amount: number
  settle_state: boolean
  create_time: string
}

/**
 * Each row holds the id, merchant, limit, settled state and age in days. moment counts in minutes,
 * hence 60 * 24 * daysAgo.
 */
const lines = collection<CreditLine>('credit lines', () => ([
  [1, 5001, 500_000, false, 140],
  [2, 5004, 120_000, false, 60],
  [3, 5007, 200_000, true, 320],
] as const).map(([id, seller_id, credit_amount, settle_state, daysAgo]) =>
  ({ id, company_id: 2003, seller_id, credit_amount, settle_state, create_time: moment(-60 * 24 * daysAgo) })))

interface CreditMovement extends CreditFlowOrder {
  line_id: number
  trade_amount: number
}

const numberOf = (key: string, time: string) => `SX${time.slice(0, 10).replaceAll('-', '')}${new Random(key).digits(8)}`

/** An order for coal uses credit, and its settlement gives it back. */
const movements = collection<CreditMovement>('credit movements', () => lines.all().flatMap(({ id, settle_state }) =>
  Array.from({ length: 8 }, (_, i) => {
    const key = `credit ${id} ${i}`
    // Even steps freeze and odd ones release. A settled line keeps all 8 steps and ends with
    // nothing used; an open one keeps 7, so its last freeze stays in use.
    const isUsed = i % 2 === 0
    // i >> 1 gives steps 0 and 1 the same seed, so a release matches the freeze before it.
    const trade_amount = new Random(`credit ${id} ${i >> 1}`).whole(180, 560) * 100.5
    const create_time = moment(-60 * 24 * ((settle_state ? 250 : 52) - i * 7))
    return { id: id * 100 + i, line_id: id, flow_type: isUsed ? '冻结' : '解冻', trade_amount, order_num: numberOf(key, create_time), create_time }
  }).slice(0, settle_state ? 8 : 7)))

const total = (list: readonly CreditMovement[], flow_type: string) => sum(list.filter(one => one.flow_type === flow_type), ({ trade_amount }) => trade_amount)

const movementsOf = (line: CreditLine) => movements.where(({ line_id }) => line_id === line.id)

const usedOf = (line: CreditLine) => toCents(total(movementsOf(line), '冻结') - total(movementsOf(line), '解冻'))

function describe(line: CreditLine): CreditAccount {
  const { company_id, seller_id, ...shown } = line
  return {
    ...shown,
    seller_org_name: suppliers.get(seller_id)!.supplier_name,
    seller_org_business: '煤炭销售',
    freeze_amount: usedOf(line),
    residue_amount: toCents(line.credit_amount - usedOf(line)),
  }
}

post('/credit_account/get_credit_account_page', ({ company, body }) =>
  pageOf(lines.where(({ company_id }) => company_id === company?.id), body, { show: describe }))

post('/credit_flow_order/get_credit_flow_order_list', ({ company, body }) => {
  // A line of another company gets the same refusal as one that doesn't exist.
  const line = lines.get(body.credit_account_id)
  if (!line || line.company_id !== company?.id)
    return refuse('授信账户不存在')
  // The added dash makes the time match whole parts of the date: 2025-1 doesn't pick up 2025-10.
  const own = movementsOf(line).filter(({ create_time }) => create_time.startsWith(`${body.time}-`))
  return answer({
    freeze_amount: total(own, '冻结'),
    thaw_amount: total(own, '解冻'),
    list: groupByDay(own.map(({ line_id, ...movement }) => movement)),
  } satisfies CreditFlowMonth)
})

// Unreleased credit holds up closing on both sides, the company that uses it and the merchant that
// gave it.
closingObstacles.set('credit', (_, own) =>
  lines.find(line => (own.includes(line.company_id) || own.includes(line.seller_id)) && usedOf(line) > 0) && '您有已使用的授信额度，结清后才能注销')

function move(line: CreditLine, flow_type: '冻结' | '解冻', typed: string) {
  // The ceiling keeps the used amount between zero and the limit. With 500,000 granted and 30,000
  // used, typing 600,000 freezes 470,000.
  const most = flow_type === '冻结' ? line.credit_amount - usedOf(line) : usedOf(line)
  // Empty text, zero or anything that isn't a number means the whole ceiling. A negative number
  // passes through Math.min and is dropped by the check below.
  const trade_amount = toCents(Math.min(Number(typed) || most, most))
  const create_time = moment()
  if (trade_amount > 0)
    movements.add({ line_id: line.id, flow_type, trade_amount, create_time, order_num: numberOf(create_time, create_time) })
}

control('授信账户', {
  rows: () => lines.all(),
  title: line => describe(line).seller_org_name,
  state: line => `已用￥${moneyText(usedOf(line))}`,
  actions: {
    下单占用额度: { when: line => !line.settle_state && usedOf(line) < line.credit_amount, question: '金额（元），留空为全部', run: (line, yuan) => move(line, '冻结', yuan) },
    结算后恢复额度: { when: line => usedOf(line) > 0, question: '金额（元），留空为全部', run: (line, yuan) => move(line, '解冻', yuan) },
    结清: { when: line => !line.settle_state && usedOf(line) === 0, run: line => line.settle_state = true },
  },
})
