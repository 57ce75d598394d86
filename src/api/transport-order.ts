import { client } from './client'
import type { BuyInfoContact, EarlierPlace, NewTransportOrder, TransportOrder, TransportTraffic } from './records/trucking'
import type { PlateChange, SettlementWaybill, VoucherChange } from './records/freight-network'
import { defineService, get, loadingBar, page, post, postWhole } from './service'
import type { Id } from './types'

export const transportOrderApi = defineService(client, {
  getTransportOrderAndTraffic: page<TransportOrder>('/transport_order/get_transport_order_and_traffic', loadingBar),
  addTransportOrder: post<NewTransportOrder, { id: Id }>('/transport_order/add_transport_order'),
  getTransportTrafficPage: page<TransportTraffic>('/transport_order/get_transport_traffic_page'),
  getTransportTrafficV2: get<{ id: Id }, SettlementWaybill | undefined>('/transport_order/v2/get_transport_traffic'),
  updateTransportOrderOperate: get<{ id: Id; cancel_reason: string }>('/transport_order/update_transport_order_operate'),
  getBuyInfoContactsList: post<Pick<BuyInfoContact, 'buyer_org_id' | 'contacts_type'>, BuyInfoContact[]>('/buy_info_contacts/get_buy_info_contacts_list'),
  addDeliverBuyInfoContacts: post<Omit<BuyInfoContact, 'id' | 'contacts_type'>>('/buy_info_contacts/add_deliver_buy_info_contacts'),
  addReceiveBuyInfoContacts: post<Omit<BuyInfoContact, 'id' | 'contacts_type'>>('/buy_info_contacts/add_receive_buy_info_contacts'),
  updateBuyInfoContacts: postWhole<BuyInfoContact>('/buy_info_contacts/update_buy_info_contacts'),
  getTransportGroupStartAddress: get<{ id: Id }, EarlierPlace[]>('/transport_order/get_transport_group_start_address', loadingBar),
  getTransportGroupEndAddress: get<{ id: Id }, EarlierPlace[]>('/transport_order/get_transport_group_end_address', loadingBar),
  updateTrafficTransport: post<PlateChange, unknown>('/transport_order/update_traffic_transport', '加载中'),
  updateTrafficOrderV2: postWhole<VoucherChange, unknown>('/transport_order/v2/update_traffic_order', '加载中'),

  // Operations that no page uses yet. The sample back end may lack them.
  getTransportOrderPage: page('/transport_order/get_transport_order_page'),
  getTransportTraffic: get('/transport_order/get_transport_traffic'),
  getTransportOrder: get('/transport_order/get_transport_order', loadingBar),
  traffic_pay_apply: post('/transport_order/traffic_pay_apply', '加载中'),
})
