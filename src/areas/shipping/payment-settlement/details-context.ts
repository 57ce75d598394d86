import { readStored, writeStored } from '@/platform'
import type { SettlementOrder, SettlementStatus, SettlementWaybill } from '@/api/records/freight-network'
import { navigateWithQuery } from '@/utils/navigation'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The freight order and the tabs from which the settlement details were opened. */
    paymentSettlementOrderDetails: DetailsContext
  }
}

declare module '@/platform/events' {
  interface AppEvents {
    /** Trips have changed: the settlement list is loaded again from its first page. */
    refreshList: void
    /** The listed trips may have changed: the settlement list is refreshed in place. */
    refreshPaymentSettlementList: void
  }
}

interface DetailsContext {
  order?: { id: string; paymentChannel?: string }
  currentTab?: string
  currentTabDot?: string
}

/** The settlement statuses under each of the two tabs, with the name of the field that counts their trips. */
export const settlementTabs = {
  运单签收: { 待签收: 'NoApplay', 审核中: 'Applaying', 审核失败: 'Rejected' },
  运费支付: { 待支付: 'NoPay', 支付中: 'Paying', 支付成功: 'PaySuccess', 支付失败: 'PayFailed' },
} as const satisfies Record<string, Partial<Record<SettlementStatus, string>>>

export type SettlementTab = keyof typeof settlementTabs

/** Names that earlier versions of the app stored, and their current names. */
const renamed: Record<string, string> = { 运单审核: '运单签收', 待申请: '待签收' }
const current = (name = '') => renamed[name] ?? name

export function readDetailsContext(id: string | undefined): { tab: string; status: string } | undefined {
  const { order, currentTab, currentTabDot } = readStored('paymentSettlementOrderDetails') ?? {}
  return id && String(order?.id) === id ? { tab: current(currentTab), status: current(currentTabDot) } : undefined
}

export async function openSettlementDetails(record: SettlementOrder | SettlementWaybill, currentTab: SettlementTab, currentTabDot: SettlementStatus): Promise<void> {
  const id = String(record.transport_order_id ?? record.id ?? '')
  if (!id)
    return
  writeStored('paymentSettlementOrderDetails', { order: { id, paymentChannel: record.paymentChannel }, currentTab, currentTabDot })
  await navigateWithQuery('/subPackages/freight-network/payment-settlement/details', { id })
}
