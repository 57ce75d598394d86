/*
 * Keeps the contracts of bulk trade and supplies what plans and loads take over from them.
 * createContract builds a record from the buyer's request, the fees and the data of both
 * companies; the first records go through it too and are then moved on to their state. A record
 * holds one state for both sides, and shownContract turns it into a status for each. termsOf and
 * numberOf also serve loads, so parties, fees and number format match along the chain.
 */
import type { BulkContract, PlatformFees } from '@/api/records/bulk-trade'
import { moment } from '../../clock'
import { Random } from '../../random'
import { collection } from '../../records'
import { companies } from '../accounts/companies'
import { suppliers } from '../coal/suppliers'
import { entry, personOf } from './workflow'
import type { Deal } from './workflow'
import { statusOf } from './steps'

/**
 * The two statuses are left out because they follow from the single state that is stored; keeping
 * them too would let them disagree.
 */
export type Contract = Omit<BulkContract, 'seller_contract_status' | 'buyer_contract_status'> & Deal

const fees: PlatformFees = { seller_service_fee: 2, seller_assay_fee: 1.5, buyer_service_fee: 3, buyer_assay_fee: 1.5 }

const salespeople = [['秦晓东', '15400001801'], ['栗文静', '15400001802']] as const

/** The number contains the day on which the record was created: "HT202701030101". */
export const numberOf = (letters: string, id: number, time: string) => `${letters}${time.slice(0, 10).replaceAll('-', '')}${String(id).padStart(4, '0').slice(-4)}`

/** The two parties and their terms. Plans copy them from the contract, and loads from the plan. */
export function termsOf(deal: Terms): Terms {
  // The fields are named one by one so that a deal's own id, state, log and remark stay behind
  // when the result is spread into a new record.
  const { contract_num, seller_org_id, seller_org, buyer_org_id, buyer_org, buyer_phone, price_type } = deal
  const { seller_service_fee, seller_assay_fee, buyer_service_fee, buyer_assay_fee } = deal
  return { contract_num, seller_org_id, seller_org, buyer_org_id, buyer_org, buyer_phone, price_type, seller_service_fee, seller_assay_fee, buyer_service_fee, buyer_assay_fee }
}

type Terms = PlatformFees & Pick<Contract, 'contract_num' | 'seller_org_id' | 'seller_org' | 'buyer_org_id' | 'buyer_org' | 'buyer_phone' | 'price_type'>

type Payload = Pick<Contract, 'seller_org_id' | 'buyer_org_id' | 'goods_type' | 'purchase_amount' | 'contract_remark' | 'price_type'>

/** A contract from the buyer's request, completed with the platform's fees and the data of both companies. */
export function createContract(payload: Payload, id: number, daysAgo = 0): Contract {
  const seller = suppliers.get(payload.seller_org_id)!
  const buyer = companies.get(payload.buyer_org_id)!
  // The remainder spreads contracts over the list by id: with two entries, 103 gives 1 and so the
  // second.
  const [sales_persons_json, sales_persons_phone] = salespeople[id % salespeople.length]!
  const create_time = moment(-60 * 24 * daysAgo)
  return {
    ...payload,
    id,
    contract_num: numberOf('HT', id, create_time),
    seller_org: seller.supplier_name,
    seller_phone: seller.contact_phone,
    buyer_org: buyer.company_name,
    buyer_phone: buyer.phone,
    contract_file: '',
    ...fees,
    sales_persons_json,
    sales_persons_phone,
    create_time,
    release_time: create_time,
    state: '待签约',
    log: [entry(personOf('buyer', payload), '发起采购意向', payload.contract_remark, create_time)],
  }
}

/** No two records of bulk trade have the same id, whatever their kind: one endpoint gives the log of plans and of settlements. */
export const contracts = collection<Contract>('bulk contracts', () => {
  const first: [id: number, buyer: number, goods: string, tons: number, daysAgo: number, state: string, remark?: string][] = [
    [101, 2003, '块煤', 600, 70, '已完成'],
    [102, 2012, '原煤', 900, 64, '已完成'],
    [103, 2003, '原煤、粉煤', 3000, 30, '进行中', '每天装车不超过十车，雨天停运'],
    [104, 2003, '籽煤', 400, 26, '已取消'],
    [105, 2021, '原煤', 5000, 20, '进行中'],
    [106, 2018, '块煤', 2400, 9, '进行中'],
    [107, 2003, '块煤', 800, 1, '待签约', '要水洗块，十天内开始发货'],
    [108, 2024, '粉煤', 1500, 0, '待签约'],
  ]
  return first.map(([id, buyer_org_id, goods_type, purchase_amount, daysAgo, state, contract_remark = '']) => {
    const contract = createContract({ seller_org_id: 5001, buyer_org_id, goods_type, purchase_amount, contract_remark, price_type: '两票' }, id, daysAgo)
    // A cancelled contract such as 104 counts as unsigned, so it gets no file and no log entry
    // beyond the request.
    const isSigned = state === '进行中' || state === '已完成'
    // Seeded with the id, so that each contract draws its own signing time, between 60 and 500
    // minutes after creation. The log below runs from newest to oldest. Completion lies 40 days
    // after creation, so a completed contract must be more than 40 days old: 101 was created 70
    // days ago and ended 30 days ago.
    const random = new Random(`bulk contract ${id}`)
    return {
      ...contract,
      state,
      contract_file: isSigned ? [1, 2].map(page => `contract/${contract.contract_num}-${page}.png`).join(',') : '',
      log: [
        ...state === '已完成' ? [entry(personOf('seller', contract), '完成', '', moment(-60 * 24 * (daysAgo - 40)))] : [],
        ...isSigned ? [entry(personOf('seller', contract), '签约', '', moment(-60 * 24 * daysAgo + random.whole(60, 500)))] : [],
        ...contract.log,
      ],
    }
  })
})

/**
 * State and log are split off here, so neither reaches the caller.
 */
export const shownContract = ({ state, log, ...contract }: Contract): BulkContract => ({
  ...contract,
  seller_contract_status: statusOf(state, 'seller') as BulkContract['seller_contract_status'],
  buyer_contract_status: statusOf(state, 'buyer') as BulkContract['buyer_contract_status'],
})
