/**
 * Money that the bank holds for companies and merchants. To move money, book it with these functions before you change your
 * own records, and pass on the refusal if there is one:
 *
 *   const problem = book(
 *     release(plan.buyer_org_id, 20_000, `delivery plan ${plan.id}`, '结算发货计划'),
 *     take(plan.buyer_org_id, 19_800.5, '煤款'),
 *     give(plan.seller_org_id, 19_750, '煤款'),
 *   )
 *   if (problem)
 *     return refuse(problem)
 *
 * Balances are never stored. They are the sum of the movements, which the ledger lists.
 */
import type { FundAccount, FundFlowOrder } from '@/api/records/funds'
import { moment, timeOf } from '../../clock'
import { cents, moneyText, yuan as toYuan } from '../../money'
import { answer, get, refuse } from '../../portal'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { suppliers } from '../coal/suppliers'
import { companies } from '../accounts/companies'
import { closingObstacles, users } from '../accounts/users'

/** The id is that of the company, or of a merchant without one. */
export interface Account {
  id: number
  sub_acct_name: string
  create_time: string
}

/** At first, some companies have no account: 2002, 2005, 2006, 2053 and the coal yards of 13800000007. */
export const accounts = collection<Account>('fund accounts', () => [
  ...companies.where(({ id }) => [2003, 2004].includes(id) || (id > 2010 && id < 2050)).map(({ id, company_name }) => ({ id, sub_acct_name: company_name })),
  ...suppliers.where(({ id }) => id !== 5001 && id < 1_000_000).map(({ id, supplier_name }) => ({ id, sub_acct_name: supplier_name })),
].map(account => ({ ...account, create_time: moment(-60 * 24 * 200) })))

/** A merchant without an account uses that of the owner's company. */
export function accountOf(holder: number | undefined): Account | undefined {
  const owner = holder && users.find(({ supplier_id }) => supplier_id === holder)
  const firms = owner ? companies.where(({ owner_id }) => owner_id === owner.id) : []
  return accounts.get(holder) ?? firms.map(({ id }) => accounts.get(id)).find(Boolean)
}

export function openAccount(id: number, sub_acct_name: string): void {
  movements.all() // creates the sample movements first: the new account gets none
  accounts.add({ id, sub_acct_name, create_time: moment() })
}

// ---- Movements

type Kind = '入金' | '出金' | '冻结' | '解冻' | '提现中'

/** How a movement changes the balance, and the frozen part of it. */
const effects: Record<Kind, { owned: -1 | 0 | 1; frozen: -1 | 0 | 1 }> = {
  入金: { owned: 1, frozen: 0 },
  出金: { owned: -1, frozen: 0 },
  冻结: { owned: 0, frozen: 1 },
  解冻: { owned: 0, frozen: -1 },
  提现中: { owned: 0, frozen: 1 },
}

export interface Movement extends Omit<FundFlowOrder, 'trade_amount'> {
  account_id: number
  buyer_flow_type: Kind
  trade_amount: number
  /** The purpose for which money is frozen, such as "delivery plan 4". */
  purpose?: string
}

export const movements = collection<Movement>('fund movements', () => accounts.all().flatMap(({ id }) => {
  const random = new Random(`money of ${id}`)
  const history: [daysAgo: number, kind: Kind, yuan: number, remarks: string][] = id === 2003
    ? [[180, '入金', 300_000, '银行转账充值'], [95, '出金', 60_000, '提现'], [33, '入金', 86_500, '银行转账充值'], [26, '出金', 40_000, '提现'], [0.1, '提现中', 36_000, '提现']]
    : [[190, '入金', random.whole(20, 90) * 10_000, '银行转账充值']]
  return history.map(([daysAgo, buyer_flow_type, trade_amount, remarks], i) => {
    const key = `${id}-${i + 1}`
    return { id: key, account_id: id, buyer_flow_type, trade_amount, remarks, purpose: key, ...numbered(key, moment(-60 * 24 * daysAgo)) }
  })
}))

const numbered = (key: string, create_time: string) =>
  ({ order_num: `LS${create_time.slice(0, 10).replaceAll('-', '')}${new Random(key).digits(8)}`, create_time })

/** Functions that create the sample records of other areas which have moved money. They run before a balance is read. */
const sources = new Set<() => unknown>()

/** Registers sample records that call `bookPast`: `hasMovedMoney(() => plans.all())`. */
export const hasMovedMoney = (make: () => unknown) => void sources.add(make)

export function movementsOf(account: Account, purpose?: string): Movement[] {
  sources.forEach(make => make())
  return movements.where(one => one.account_id === account.id && (!purpose || one.purpose === purpose))
}

const total = (list: readonly Movement[], part: 'owned' | 'frozen') =>
  list.reduce((inCents, one) => inCents + effects[one.buyer_flow_type][part] * cents(one.trade_amount), 0)

const availableIn = (list: readonly Movement[]) => total(list, 'owned') - total(list, 'frozen')

/** How much of a holder's money is frozen for one purpose, in yuan. */
export function heldFor(holder: number, purpose: string): number {
  const account = accountOf(holder)
  return account ? toYuan(total(movementsOf(account, purpose), 'frozen')) : 0
}

// ---- Booking

interface Step {
  holder: number
  buyer_flow_type: Kind
  yuan: number | string
  remarks: string
  purpose?: string
}

type MoveFor = (holder: number, yuan: number | string, purpose: string, remarks: string) => Step
type Move = (holder: number, yuan: number | string, remarks: string) => Step

/** Freezes available money for one purpose. */
export const hold: MoveFor = (holder, yuan, purpose, remarks) => ({ holder, yuan, purpose, remarks, buyer_flow_type: '冻结' })
/** Releases money that is frozen for this purpose, all or some of it. */
export const release: MoveFor = (holder, yuan, purpose, remarks) => ({ holder, yuan, purpose, remarks, buyer_flow_type: '解冻' })
/** Takes available money. */
export const take: Move = (holder, yuan, remarks) => ({ holder, yuan, remarks, buyer_flow_type: '出金' })
export const give: Move = (holder, yuan, remarks) => ({ holder, yuan, remarks, buyer_flow_type: '入金' })
/** Freezes money that the bank is going to pay out. */
export const withdraw: MoveFor = (holder, yuan, purpose, remarks) => ({ holder, yuan, purpose, remarks, buyer_flow_type: '提现中' })

export const noAccount = '未开通资金账户'

function write({ holder, yuan, buyer_flow_type, remarks, purpose }: Step, account: Account, when: string, id?: string) {
  const trade_amount = toYuan(cents(yuan))
  if (!(trade_amount > 0))
    throw new Error(`${buyer_flow_type} ${yuan} of ${holder}`)
  const added = movements.add({ id, account_id: account.id, buyer_flow_type, trade_amount, remarks, purpose, order_num: '', create_time: when })
  return Object.assign(added, numbered(`movement ${added.id}`, when))
}

/** What is wrong with an account after a step. */
function findProblem({ holder, buyer_flow_type, purpose }: Step, account: Account): string | undefined {
  if (buyer_flow_type === '解冻')
    return heldFor(holder, purpose!) < 0 ? '解冻金额大于冻结金额' : undefined
  return buyer_flow_type !== '入金' && availableIn(movementsOf(account)) < 0 ? '资金账户可用余额不足' : undefined
}

/** Books all steps, one after the other, or none of them and returns the reason. Steps with an amount of 0 are skipped. */
export function book(...steps: Step[]): string | undefined {
  const written: Movement[] = []
  const when = timeOf(now())
  for (const step of steps.filter(({ yuan }) => cents(yuan) !== 0)) {
    const account = accountOf(step.holder)
    if (account) {
      movementsOf(account) // creates the sample movements first
      written.push(write(step, account, when))
    }
    const problem = account ? findProblem(step, account) : noAccount
    if (problem) {
      written.forEach(({ id }) => movements.remove(id))
      return problem
    }
  }
}

/**
 * Books past movements of sample records. The deposits that they need are added an hour earlier, so nothing is refused; holders
 * without an account are skipped. The id says what it was: "delivery plan 4 confirmed".
 */
export function bookPast(id: string, when: string, ...steps: Step[]): void {
  const earlier = timeOf(new Date(new Date(when.replace(' ', 'T')).getTime() - 3_600_000))
  const own = new Map<Account, Movement[]>()
  steps.forEach((step, i) => {
    const account = cents(step.yuan) ? accountOf(step.holder) : undefined
    if (!account)
      return
    const list = own.get(account) ?? []
    own.set(account, [...list, write(step, account, when, `${id}, ${i + 1}`)])
    const lack = -availableIn(own.get(account)!)
    if (lack > 0)
      own.get(account)!.push(write(give(step.holder, toYuan(lack), '银行转账充值'), account, earlier, `${id}, ${i + 1}, recharged`))
  })
}

// ---- What the holder sees

export function describe(account: Account): FundAccount {
  const list = movementsOf(account)
  return {
    sub_acct_name: account.sub_acct_name,
    balance_amount: toYuan(total(list, 'owned')),
    freeze_amount: toYuan(total(list, 'frozen')),
    residue_amount: toYuan(availableIn(list)),
  }
}

const show = (holder: number | undefined) => {
  const account = accountOf(holder)
  return account ? answer(describe(account)) : refuse(noAccount)
}

get('/fund_account/get_fund_account', ({ company }) => show(company?.id))
get('/fund_account/get_supplier_fund_account', ({ user }) => show(user.supplier_id))

closingObstacles.set('funds accounts', (_, own) => {
  for (const account of own.flatMap(holder => accountOf(holder as number) ?? [])) {
    const list = movementsOf(account)
    if (list.some(({ buyer_flow_type }) => buyer_flow_type === '提现中'))
      return '您有提现正在处理，到账后才能注销'
    if (total(list, 'owned') > 0)
      return `资金账户还有￥${moneyText(toYuan(total(list, 'owned')))}，请提现后再注销`
  }
})
