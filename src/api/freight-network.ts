import { client } from './client'
import type { HttpClient } from './http-client'
import type { OwnerWalletCard, OwnerWalletRechargeInfo, OwnerWalletRecords, OwnerWalletSummary } from './records/wallets'
import { defineService, get, page, pageInData, post } from './service'
import type { EligibleWaybill, FreightAdjustment, InvoiceStatement, LogisticsContract, LogisticsContractDetails, PayAnswer, PayPreview, SettlementCounts, SettlementGroup, SettlementOrder, SettlementWaybill, ShipperWaybill, ZurCancelResult, ZurPayment, ZurSignResult, ZurUnsignedWaybill } from './records/freight-network'
import type { NewTransportOrder, TransportOrder, ZurSource } from './records/trucking'
import type { ApiResponse, Id, PageQuery } from './types'

export type WalletRecordKind = 'recharge-records' | 'freight-records' | 'withdrawal-records'

export interface StatementQuery {
  pageNo: number
  pageSize: number
  keyword?: string
}

/** In these lists, rows and count have other names than in a `PageResult`. */
export interface StatementPage<Row> {
  records?: Row[]
  total?: number
}

export interface StatementRequest {
  /** A retry sends the same id again, so that the back end doesn't create a second statement. */
  clientRequestId: string
  trafficOrderIds: Id[]
  bankName: string
  bankAccount: string
}

export interface PayConfirmation {
  transportOrderId: Id
  confirmationId: string
  items: { id: Id; expectedAmount: string; revision: string }[]
}

/** The shipper's side of the freight network. The operations that build their own request send only the fields named there. */
export const freightNetworkApi = defineService(client, {
  // Wallet
  getOwnerWalletSummary: client => (): Promise<ApiResponse<OwnerWalletSummary | null>> => askWallet(client, 'summary'),
  getOwnerWalletCards: client => (): Promise<ApiResponse<OwnerWalletCard[] | null>> => askWallet(client, 'bank-cards'),
  getOwnerWalletRechargeInfo: client => (): Promise<ApiResponse<OwnerWalletRechargeInfo | null>> => askWallet(client, 'recharge-info'),
  getOwnerWalletRecords: client => (kind: WalletRecordKind, query: PageQuery): Promise<ApiResponse<OwnerWalletRecords | null>> =>
    askWallet(client, `${kind}/page`, walletRecordQuery(kind, query)),
  withdrawOwnerWallet: client => (cardId: Id, amount: string): Promise<ApiResponse<unknown>> =>
    askWallet(client, 'withdrawals', { cardId, amount }),

  // Invoice statements
  getStatementEligible: client => (query: StatementQuery): Promise<ApiResponse<StatementPage<EligibleWaybill>>> =>
    askStatement(client, 'eligible-waybills', statementQuery(query)),
  getStatementPage: client => (query: StatementQuery): Promise<ApiResponse<StatementPage<InvoiceStatement>>> =>
    askStatement(client, 'page', statementQuery(query)),
  createStatement: client => ({ clientRequestId, trafficOrderIds, bankName, bankAccount }: StatementRequest): Promise<ApiResponse> =>
    askStatement(client, 'create', { clientRequestId, trafficOrderIds, bankName, bankAccount }),
  getStatementResult: client => ({ id, clientRequestId }: { id?: Id; clientRequestId?: string }): Promise<ApiResponse<InvoiceStatement | undefined>> =>
    askStatement(client, 'result', id ? { id } : { clientRequestId }),
  prepareStatementReapply: client => (id: Id): Promise<ApiResponse<InvoiceStatement | undefined>> => askStatement(client, 'prepare-reapply', { id }),

  // Waybills of the carriers' platform
  getZurUnsignedWaybillPage: post<PageQuery, { results?: ZurUnsignedWaybill[]; count?: number } | undefined>('/zur-owner/waybill/v2/unsigned-page'),
  previewZurWaybillPay: client => ({ transportOrderId, ids }: { transportOrderId: Id; ids: Id[] }): Promise<ApiResponse<PayPreview | undefined>> =>
    client.post('/zur-owner/waybill/v2/pay-preview', { transportOrderId, ids }),
  confirmZurWaybillPay: client => ({ transportOrderId, confirmationId, items }: PayConfirmation): Promise<ApiResponse<PayAnswer | undefined>> =>
    client.post('/zur-owner/waybill/v2/pay', {
      transportOrderId,
      confirmationId,
      items: items.map(({ id, expectedAmount, revision }) => ({ id, expectedAmount, revision })),
    }),
  getZurWaybillPayResults: client => ({ transportOrderId, ids, confirmationId }: { transportOrderId: Id; ids: Id[]; confirmationId?: string }): Promise<ApiResponse<{ items?: ZurPayment[] } | undefined>> =>
    client.post('/zur-owner/waybill/v2/pay-results', { transportOrderId, ids, confirmationId }),
  signZurWaybill: client => ({ id }: { id: Id }): Promise<ApiResponse<ZurSignResult | undefined>> => client.post('/zur-owner/waybill/sign', { id }),
  getZurWaybillSignResult: client => ({ id }: { id: Id }): Promise<ApiResponse<ZurSignResult | undefined>> => client.post('/zur-owner/waybill/sign-result', { id }),
  cancelZurWaybill: post<{ id: Id; cancelRemark?: string }, unknown>('/zur-owner/waybill/cancel'),
  getZurWaybillCancelResult: post<{ id: Id }, ZurCancelResult | undefined>('/zur-owner/waybill/cancel-result'),

  // Settlement
  getSettlementOrderPage: pageInData<SettlementOrder | SettlementWaybill>('/transport_order/zur/settlement/orders/page'),
  getSettlementGroups: post<{ transportOrderId: Id; orgId?: Id; status: string }, SettlementGroup[] | undefined>('/transport_order/zur/settlement/groups'),
  getSettlementCounts: post<{ orgId?: Id; keyword: string }, SettlementCounts | undefined>('/transport_order/zur/settlement/counts'),

  // Freight offers on the carriers' platform
  addZurSource: post<ZurSource, unknown>('/transport_order/zur/add'),
  getZurSourcePage: page<TransportOrder>('/transport_order/zur/page'),
  getZurSourceCount: post<PageQuery, { published?: number; cancelled?: number } | undefined>('/transport_order/zur/count'),
  updateZurSourcePrice: post<{ id: Id; price: string }, unknown>('/transport_order/zur/price'),
  downZurSource: post<{ id: Id; reason: string }, unknown>('/transport_order/zur/down'),

  // Contract with the platform
  getContractDetails: post<void, LogisticsContractDetails | undefined>('/logistics/contract/details'),
  getContractDetailsV2: client => (includeWallet = true): Promise<ApiResponse<LogisticsContractDetails | undefined>> =>
    client.post(`/logistics/contract/v2/details${includeWallet ? '' : '?includeWallet=false'}`),
  getContractPage: page<LogisticsContract>('/logistics/contract/page'),

  // Freight orders and their waybills
  addTransportOrderV2: post<NewTransportOrder, { id: Id }>('/transport_order/v2/add_transport_order'),
  getTransportOrderQrCodeV2: get<{ id: Id; target_url: string }, string | undefined>('/transport_order/v2/get_transport_order_qr_code'),
  getTransportTrafficPage: page<ShipperWaybill>('/transport_order/get_transport_traffic_page'),
  trafficPayApply: post<{ id: Id }[], unknown>('/transport_order/v2/traffic_pay_apply'),
  trafficPay: post<{ id: Id; pay_pwd: string; traffic_order_num?: string }[], unknown>('/transport_order/v2/traffic_pay'),
  updateTrafficTransportPriceV2: post<FreightAdjustment, unknown>('/transport_order/v2/update_traffic_transport_price'),
  channelTrafficTransport: post<{ id: Id; reason: string }, unknown>('/transport_order/channel_traffic_transport'),
  getTransportTraffic: get<{ id: Id }, ShipperWaybill | undefined>('/transport_order/get_transport_traffic'),

  // Operations that no page uses yet. The sample back end may lack them.
  getSettlementOrders: post('/transport_order/zur/settlement/orders'),
  addTransportOrder: post<NewTransportOrder, { id: Id }>('/transport_order/add_transport_order'),
  getLogisticsTransportOrderPage: page('/transport_order/get_logistics_transport_order_page'),
  getTransportOrderCount: post('/transport_order/get_transport_order_count'),
  getTransportOrderQrCode: get('/transport_order/get_transport_order_qr_code'),
  updateTransportOrderPriceV2: post('/transport_order/v2/update_transport_price'),
  getTransportTrafficPageV2: post('/transport_order/v2/get_transport_traffic_page'),
  trafficAudit: post('/transport_order/v2/traffic_audit'),
  updateTrafficTransport: post('/transport_order/update_traffic_transport'),
  updateTrafficTransportPrice: post('/transport_order/update_traffic_transport_price'),
  channelTransport: post('/transport_order/channel_transport'),
  channelTransportV2: post('/transport_order/v2/channel_transport'),
  getTrafficSettleCount: post('/transport_order/get_traffic_settle_count'),
  getTrafficSettleCountV2: post('/transport_order/v2/get_traffic_settle_count'),
  getNetworkTransportOrderPage: page('/transport_order/v2/get_network_transport_order_page'),
  getNetworkTransportTrafficGroups: post('/transport_order/v2/get_network_transport_traffic_groups'),
})

/** What was sent may still take effect after this time, so the text tells the user where to look. */
const within20s = (timeoutMessage: string) => ({ limit: { ms: 20_000, timeoutMessage } })

const askWallet = <Data>(client: HttpClient, path: string, body: object = {}) =>
  client.post<ApiResponse<Data>>(`/zur-owner/wallet/v1/${path}`, body, within20s('请求超时，请查看明细核实'))

const askStatement = <Data>(client: HttpClient, path: string, body: object) =>
  client.post<ApiResponse<Data>>(`/zur-owner/statement/${path}`, body, within20s('请求超时，请查询原申请结果'))

function walletRecordQuery(kind: WalletRecordKind, { page, size, param = [] }: PageQuery): PageQuery {
  const allowed = kind === 'freight-records' ? ['transNo', 'waybillNo', 'startDate', 'endDate'] : ['transNo']
  return {
    page,
    size,
    param: param.filter(({ field }) => allowed.includes(field)).map(({ field, operation, value }) => ({ field, operation, value })),
    sort: [{ field: 'createTime', order: 'DESC' }],
  }
}

function statementQuery({ pageNo, pageSize, keyword = '' }: StatementQuery): StatementQuery {
  return { pageNo, pageSize, keyword: keyword.trim() || undefined }
}
