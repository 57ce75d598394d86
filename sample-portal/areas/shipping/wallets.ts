/*
 * Runs the shippers' wallets: their summary, bank cards, lists of records and withdrawals.
 * Recharges and withdrawals are stored here, while freight payments are read from the trips, and
 * all three take the form of OwnRecord so that the same code can filter, add up and page them.
 * Requests pass through withWallet, and describe supplies the figures for both the summary and the
 * withdrawal limit. The controls at the end play the bank and the platform: they bring in money,
 * freeze wallets and decide withdrawals. Loading the module registers the endpoints, the controls
 * and a check for closing accounts.
 */
import type { OwnerWalletCard, OwnerWalletRechargeInfo, OwnerWalletRecord, OwnerWalletRecords, OwnerWalletSummary } from '@/api/records/wallets'
import { dayOf } from '../../clock'
import { control } from '../../control'
import { cents, isAmount, moneyText, sum, toCents } from '../../money'
import { answer, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { filterRows, paginate, sortRows } from '../../query'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { companies } from '../accounts/companies'
import { closingObstacles } from '../accounts/users'
import { shippers, shipperWallet } from './shippers'
import { chargedTrips, pendingFees, platformNumber } from './trips'

/**
 * The wallets from which shippers pay freight on the carriers' platform. The balance isn't stored: it is calculated from the
 * recharges, freight payments and withdrawals, so it always agrees with these records.
 */
const wallets = collection<{ id: number; isFrozen: boolean }>('shippers\' wallets', () => shippers.all().map(({ id }) => ({ id, isFrozen: false })))

/**
 * The common form of the three kinds of records. Amounts are in yuan and createTime is in
 * milliseconds; company_id is removed before records are sent.
 */
interface OwnRecord extends OwnerWalletRecord {
  id: number
  company_id: number
  amount: number
  createTime: number
}

const day = 24 * 3_600_000
const serial = (letters: string, key: string) => letters + new Random(key).digits(14)

/**
 * The order matters: other code takes the first card for sample withdrawals and for the payer of
 * recharges, and it is the only one with canWithdraw.
 */
const cards = collection<OwnerWalletCard & { id: string; company_id: number }>('cards of shippers', () => wallets.all().flatMap(({ id: company_id }) => {
  const { company_name, legal_person = '' } = companies.get(company_id)!
  return ([
    ['塞北银行', '15', company_name, 1, '已绑定', true, undefined],
    ['岱岭银行', '6228', legal_person, 1, '已绑定', false, '个人账户仅支持充值，不支持提现'],
    ['漠川农商银行', '06', company_name, 2, '绑定审核中', false, '银行卡绑定审核中'],
  ] as const).map(([bankName, prefix, accountHolderName, bindStatus, statusText, canWithdraw, disabledReason], i) => {
    const accountNumber = prefix + new Random(`wallet ${company_id} ${i}`).digits(15)
    // The first card of company 2003 is C20031. The collection uses id, the client sends cardId,
    // and both have the same value.
    const id = `C${company_id}${i + 1}`
    return { id, cardId: id, company_id, bankName, accountHolderName, bindStatus, statusText, canWithdraw, disabledReason, accountNumber, last4: accountNumber.slice(-4) }
  })
}))

const cardsOf = (company: number): OwnerWalletCard[] => cards.where(({ company_id }) => company_id === company).map(({ id, company_id, ...card }) => card)

/**
 * Ids are the company's number times ten plus the index, so 2003 gets 20030 to 20032. They stay
 * unique across companies with up to ten samples each.
 */
export const recharges = collection<OwnRecord>('recharges of shippers', () => wallets.all().flatMap(({ id }) =>
  [[41, 120_000], [12, 80_000], [2, 60_000.5]].map(([daysAgo, amount], i) => ({
    id: id * 10 + i,
    company_id: id,
    transNo: serial('CZ', `recharge ${id} ${i}`),
    amount: amount!,
    createTime: now().getTime() - daysAgo! * day,
    payerName: companies.get(id)!.company_name,
    last4: cardsOf(id)[0]!.last4,
  }))))

/**
 * Copies these details into the withdrawal, so that its record shows the receiving account without
 * looking up the card.
 */
const receivingCard = ({ bankName, accountHolderName, last4 }: OwnerWalletCard) => ({ bankName, accountHolderName, last4 })

/**
 * Status 2 is under way, 1 is paid out and 0 is returned by the bank. Only status 1 lowers the
 * balance: the sample recharges of 260,000.50 become 245,000.50 before freight, although 5,000
 * more is under way.
 */
const withdrawals = collection<OwnRecord>('withdrawals of shippers', () => wallets.all().flatMap(({ id }) =>
  ([[30, 15_000, 1], [9, 8_000, 0], [0.1, 5_000, 2]] as const).map(([daysAgo, amount, status], i) => {
    const createTime = now().getTime() - daysAgo * day
    return {
      id: id * 10 + i,
      company_id: id,
      transNo: serial('TX', `withdrawal ${id} ${i}`),
      amount,
      status,
      createTime,
      ...receivingCard(cardsOf(id)[0]!),
      ...status === 1 && { payTime: createTime + day / 4, proceduresFee: 0 },
      ...status === 0 && { failMsg: '收款账户状态异常，款项已退回钱包' },
    }
  })))

/**
 * chargedTrips picks trips whose payment is pending or successful, so payment is always set here.
 * Once a refusal has settled, the trip drops out of this list and its money is back in the balance
 * without a refund record.
 */
const freightRecords = (company: number): OwnRecord[] => chargedTrips(company).map((trip) => {
  const { serial: transNo, time: createTime, driverAmount, serviceFee } = trip.payment!
  return { id: trip.id, company_id: company, transNo, createTime, waybillNo: platformNumber(trip), driverAmount, serviceFee, amount: toCents(driverAmount + serviceFee) }
})

const ownOf = (records: { where: (test: (row: OwnRecord) => boolean) => OwnRecord[] }, company: number) => records.where(({ company_id }) => company_id === company)

/**
 * The keys are the kind in the path of the page endpoint. The values are functions, so that each
 * request sees the current records.
 */
const records: Record<string, (company: number) => OwnRecord[]> = {
  'recharge-records': company => ownOf(recharges, company),
  'withdrawal-records': company => ownOf(withdrawals, company),
  'freight-records': freightRecords,
}

const amountOf = (list: OwnRecord[]) => sum(list, ({ amount }) => amount)

const withStatus = (company: number, status: number) => ownOf(withdrawals, company).filter(one => one.status === status)

/** The balance in yuan. It includes the money of a withdrawal until the bank has paid it out. */
export const balanceOf = (company: number) =>
  toCents(amountOf(ownOf(recharges, company)) - amountOf(freightRecords(company)) - amountOf(withStatus(company, 1)))

function describe(company: number): OwnerWalletSummary | undefined {
  const wallet = wallets.get(company)
  if (!wallet)
    return undefined
  // This money is still part of the balance, so the summary shows it separately, as null if
  // nothing is under way.
  const underWay = withStatus(company, 2)
  const { onWaybillFee, waitPayWaybillFee } = pendingFees(company)
  return {
    companyName: companies.get(company)!.company_name,
    provider: 'ZUR',
    state: wallet.isFrozen ? 'FROZEN' : 'OPENED',
    statusText: wallet.isFrozen ? '已冻结' : '已开通',
    balanceStatus: 'AVAILABLE',
    availableBalance: moneyText(balanceOf(company)),
    ingWithdrawalAmount: underWay.length ? moneyText(amountOf(underWay)) : null,
    onWaybillFee: moneyText(onWaybillFee),
    waitPayWaybillFee: moneyText(waitPayWaybillFee),
    withdrawAllowed: !wallet.isFrozen,
    message: wallet.isFrozen ? '钱包已被平台冻结，请联系客服核实' : '',
  }
}
// Lets code that knows only shipperWallet read the summary. This happens on loading, so the module
// must be loaded before that.
shipperWallet.of = describe

/**
 * Handlers run only if the company has a wallet. That is why they can use describe(company)! and
 * companies.get(company)! without checks of their own.
 */
const withWallet = (run: (company: number, call: UserCall) => unknown) => (call: UserCall) =>
  wallets.get(call.company?.id) ? run(call.company!.id, call) : refuse('当前企业尚未开通货主钱包')

post('/zur-owner/wallet/v1/summary', withWallet(company => answer(describe(company))))
post('/zur-owner/wallet/v1/bank-cards', withWallet(company => answer(cardsOf(company))))

// The account number pads the company's id to ten digits: 2003 gives 20008880000002003.
post('/zur-owner/wallet/v1/recharge-info', withWallet(company => answer({
  companyName: companies.get(company)!.company_name,
  agentCode: `ZUR${company}0001`,
  rechargeAccountName: 'Dravonet网络货运有限公司',
  rechargeBankName: '渤海银行鄂尔多斯分行营业部',
  rechargeAccount: `2000888${String(company).padStart(10, '0')}`,
  cardList: cardsOf(company),
} satisfies OwnerWalletRechargeInfo)))

post('/zur-owner/wallet/v1/:kind/page', withWallet((company, { path, body }) => {
  const own = records[path.kind!]?.(company)
  if (!own)
    return refuse('没有这种记录')
  // Start and end are compared with the day of a record, not its time, so records from the whole
  // last day are included.
  const dayOfRecord = ({ createTime }: OwnRecord) => dayOf(new Date(createTime))
  const found = sortRows(filterRows(own, body.param, {
    // Recharges and withdrawals have no waybillNo, so they never match this filter.
    waybillNo: ({ waybillNo }, start) => Boolean(waybillNo?.startsWith(start)),
    startDate: (row, start) => dayOfRecord(row) >= start,
    endDate: (row, end) => dayOfRecord(row) <= end,
  }), body.sort)
  // Only the results are paged. The count and the sum below come from everything found, so they
  // stay the same from page to page.
  const results = paginate(found, body).map(({ company_id, ...record }) => record)
  return answer({ results, count: found.length, sumAmount: moneyText(amountOf(found)) } satisfies OwnerWalletRecords)
}))

post('/zur-owner/wallet/v1/withdrawals', withWallet((company, { body: { cardId, amount } }) => {
  const wallet = describe(company)!
  const card = cardsOf(company).find(one => one.cardId === cardId)
  // The balance still contains the freight of trucks on the road and withdrawals under way, so
  // both come off. With 245,000.50, no trucks and 5,000 under way, 240,000.50 is left.
  // Number(null) is 0, which covers a wallet without withdrawals under way.
  const most = toCents(Number(wallet.availableBalance) - Number(wallet.onWaybillFee) - Number(wallet.ingWithdrawalAmount))
  if (!wallet.withdrawAllowed)
    return refuse(wallet.message)
  // The card is searched among the company's own, so an id of another company's card is refused
  // like an unknown one.
  if (!card?.canWithdraw)
    return refuse('收款银行卡不可用，请重新选择')
  // isAmount comes first, so that cents only gets a valid amount. Comparing in cents avoids errors
  // from decimal fractions.
  if (!isAmount(amount) || cents(amount) > cents(most))
    return refuse(isAmount(amount) ? '提现金额超过可提现金额' : '提现金额有误')
  const createTime = now().getTime()
  // The balance doesn't change yet, but status 2 lowers what the next request may withdraw.
  withdrawals.add({ company_id: company, transNo: serial('TX', `${company} ${createTime}`), amount: Number(amount), status: 2, createTime, ...receivingCard(card) })
  return answer(null, '提现已受理')
}))

closingObstacles.set('shippers\' wallets', (_, own) => {
  for (const { id } of wallets.where(({ id }) => own.includes(id))) {
    // Must come before the balance: money under way is still in it, and the user would be told to
    // withdraw what is already being withdrawn.
    if (withStatus(id, 2).length)
      return '货主钱包有提现正在处理，到账后才能注销'
    if (balanceOf(id) > 0)
      return `货主钱包还有￥${moneyText(balanceOf(id))}，请提现后再注销`
  }
})

// ---- The bank and the platform

control('货主钱包', {
  rows: () => wallets.all(),
  title: ({ id }) => companies.get(id)!.company_name,
  state: ({ id, isFrozen }) => `${isFrozen ? '已冻结，' : ''}余额￥${moneyText(balanceOf(id))}`,
  actions: {
    转账到账: {
      question: '到账金额（元）',
      run: ({ id }, yuan) => {
        const createTime = now().getTime()
        const { last4 } = cardsOf(id)[0]!
        // Input that isn't a number counts as 0, and then no recharge is recorded.
        if (toCents(Number(yuan) || 0) > 0)
          recharges.add({ company_id: id, transNo: serial('CZ', `${id} ${createTime}`), amount: toCents(yuan), createTime, payerName: companies.get(id)!.company_name, last4 })
      },
    },
    冻结: { when: ({ isFrozen }) => !isFrozen, run: wallet => wallet.isFrozen = true },
    解冻: { when: ({ isFrozen }) => isFrozen, run: wallet => wallet.isFrozen = false },
  },
})

control('货主提现', {
  // Either action changes the status, so the withdrawal leaves this list and can't be decided
  // twice here. Payment by the bank lowers the balance; a return needs no booking, since the money
  // was never deducted.
  rows: () => withdrawals.where(({ status }) => status === 2),
  title: ({ company_id, bankName, last4 }) => `${companies.get(company_id)!.company_name} 至${bankName}（${last4}）`,
  state: ({ amount }) => `￥${moneyText(amount)}`,
  actions: {
    银行已付款: { run: one => Object.assign(one, { status: 1, payTime: now().getTime(), proceduresFee: 0 }) },
    银行退回: { question: '原因', run: (one, failMsg) => Object.assign(one, { status: 0, failMsg }) },
  },
})
