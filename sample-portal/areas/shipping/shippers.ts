import type { LogisticsContract, LogisticsContractDetails } from '@/api/records/freight-network'
import type { OwnerWalletSummary } from '@/api/records/wallets'
import { moment, timeOf } from '../../clock'
import { documents } from '../../documents'
import { sum } from '../../money'
import { mobileNumber } from '../../names'
import { answer, pageOf, post } from '../../portal'
import type { UserCall } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { accountOf, describe } from '../funds/accounts'
import { companies } from '../accounts/companies'
import type { Company } from '../accounts/companies'
import { isPaid, ownTrips, settledFreightOf } from './trips'

/** A company that has its cargo transported through the carriers' platform. The id is the company's. */
export interface Shipper {
  id: number
  since: string
}

export const shippers = collection<Shipper>('shippers', () => [2003, 2004].map(id => ({ id, since: moment(-60 * 24 * 260) })))

/** A company's wallet on the carriers' platform. `wallets.ts` sets this function, since it imports this file and can't be imported here. */
export const shipperWallet: { of: (company: number) => OwnerWalletSummary | undefined } = { of: () => undefined }

/** The phone numbers of people who help a company with the platform, even before it is a shipper. */
const helpers = (company: Company) => {
  const random = new Random(`shipping help ${company.id}`)
  return [mobileNumber(random), mobileNumber(random)]
}

function detailsOf(company: Company, withWallet: boolean): LogisticsContractDetails {
  const contactList = helpers(company)
  if (!shippers.get(company.id))
    return { contactList }
  const account = accountOf(company.id)
  const month = moment().slice(0, 7)
  return {
    contactList,
    customer: { type: '货主', company_name: company.company_name, credit_code: company.enterprise_unified_code },
    customerContract: { customer_name: company.company_name },
    customerAccount: { wallet_status: account ? '正常' : '未开通', balance: account && describe(account).residue_amount },
    ...withWallet && { walletSummary: shipperWallet.of(company.id) },
    count: sum(ownTrips(company).filter(trip => isPaid(trip) && timeOf(new Date(trip.payment!.time)).startsWith(month)), settledFreightOf),
  }
}

const details = ({ company, query }: UserCall) => answer(company ? detailsOf(company, query.includeWallet !== 'false') : {})

post('/logistics/contract/details', details)
post('/logistics/contract/v2/details', details)

// ---- Contracts

const contracts = collection<LogisticsContract & { id: number; company_id: number; create_time: string }>('logistics contracts', () =>
  shippers.all().flatMap(({ id, since }) => ([
    ['网络货运运输服务合同', '已签署'],
    ['网络货运补充协议（结算）', '已签署'],
    ['2027年度运输服务合同', '待签署'],
  ] as const).map(([contract_type, status], i) => {
    const contract_number = `WLHT${since.slice(0, 4)}${id}${i + 1}`
    return {
      id: id * 10 + i,
      company_id: id,
      contract_type,
      status,
      contract_number,
      party_b_name: 'Dravonet网络货运有限公司',
      create_time: moment(-60 * 24 * (250 - i * 100)),
      ...status === '已签署' && { sign_time: moment(-60 * 24 * (249 - i * 100)), signed_contract_url: paperOf(contract_number, contract_type, companies.get(id)!) },
    }
  })))

function paperOf(number: string, title: string, { company_name }: Company): string {
  const key = `contract/${number}.pdf`
  documents.set(key, [title, `合同编号：${number}`, `甲方（托运人）：${company_name}`, '乙方（承运平台）：Dravonet网络货运有限公司', '第一条 甲方通过平台发布货源，由平台组织车辆承运。', '第二条 运费按双方确认的装卸货磅单结算，签收后由甲方支付。'])
  return key
}

post('/logistics/contract/page', ({ company, body, request }) =>
  pageOf(contracts.where(({ company_id }) => company_id === company?.id), body, {
    show: ({ company_id, create_time, signed_contract_url, ...contract }) => ({
      ...contract,
      signed_contract_url: signed_contract_url && `${new URL(request.url).origin}/sample/media/${signed_contract_url}`,
    }),
  }))
