import { client } from './client'
import type { CertificationPlan } from './records/companies'
import type { ChangedEvaluation, Evaluation, NewEvaluation } from './records/evaluations'
import type { MemberLevelGroup } from './records/membership'
import type { BusinessSettledOrder, FavourableProduct, NewBusinessSettledOrder } from './records/onboarding'
import type { CommerceType, DetailBill, NewAfterSales, NewSaleOrder, PlateEntry, Receipt, SaleOrder, SaleOrderCounts, VehicleTrack } from './records/orders'
import type { PaymentQuery, WechatPayParams } from './records/payments'
import type { SalePaymentRecord, SaleSettlementOrder } from './records/settlements'
import type { NewTransportOrder } from './records/trucking'
import type { CompanyVipOrder } from './records/user'
import { defineService, get, getByIdOr, loadingBar, page, post, postWhole } from './service'
import type { Id } from './types'

export const saleOrderApi = defineService(client, {
  getBuySaleOrderCount: getByIdOr<{ id?: Id; userId?: Id; commerce_type?: CommerceType }, SaleOrderCounts>('/sale_order/get_buy_sale_order_count'),
  getBuySaleOrderPage: page<SaleOrder>('/sale_order/get_sale_order_page'),
  getSaleOrderDetailedPage: page<DetailBill>('/sale_order_detailed/get_sale_order_detailed_page'),
  getSaleOrderDetailedById: get<{ id: Id }, DetailBill[]>('/sale_order_detailed/get_sale_order_detailed_by_id'),
  getEvaluateBuyerPage: page<Evaluation>('/evaluate/get_evaluate_buyer_page'),
  addSaleOrder: post<NewSaleOrder>('/sale_order/add_sale_order'),
  addSkuOrder: post<NewSaleOrder, { id: Id }>('/sale_order/add_other_sale_order'),
  getSaleOrderDetailedList: get<{ id: Id }, DetailBill[]>('/sale_order_detailed/get_sale_order_detailed_list', loadingBar),
  getSaleOrderById: get<{ id: Id }, SaleOrder>('/sale_order/get_sale_order_by_id'),
  updateInspectionReceive: post<Receipt>('/sale_order_detailed/update_inspection_receive', '提交中'),
  getTrafficLocus: get<{ inspection_order_id: Id }, VehicleTrack>('/sale_order_detailed/get_traffic_locus', loadingBar),
  getInvalidEvaluateBuyerPage: page<Evaluation>('/evaluate/get_invalid_evaluate_buyer_page', loadingBar),
  addEvaluateBuyer: post<NewEvaluation>('/evaluate/add_evaluate_buyer'),
  getEvaluateByOrder: post<{ goods_detailed_order_id: Id; goods_order_id?: Id }, Evaluation | null>('/evaluate/get_evaluate_by_order'),
  updateSaleOrderStatusCancel: getByIdOr<{ id: Id }>('/sale_order/update_sale_order_status_cancel'),
  getBuySaleSettlementStayPage: page<SaleSettlementOrder>('/sale_settlement_order/get_buy_sale_settlement_stay_page', loadingBar),
  getBuySaleSettlementPage: page<SaleSettlementOrder>('/sale_settlement_order/get_buy_sale_settlement_page', loadingBar),
  getSalePaymentRecordsPage: page<SalePaymentRecord>('/sale_payment_records/get_sale_payment_records_page', loadingBar),
  getVipDetail: post<{ id: Id }, CompanyVipOrder | null>('/buyer_company_vip/select_vip_order_by_id'),
  vipPay: get<PaymentQuery, WechatPayParams>('/buyer_company_vip/vip_order_pay_money', loadingBar),
  createVip: post<CertificationPlan & { im_buy_company_id: Id }, CompanyVipOrder>('/buyer_company_vip/create_vip_order'),
  uploadImg: get<{ head_pic: string }>('/buyer_user/update_buyer_user_head_pic'),
  getVip: get<void>('/buyer_vip_order/add_buyer_vip_order_gifts'),
  purchaseVip: get<PaymentQuery, WechatPayParams>('/buyer_vip_order/get_buyer_vip_order_payment_info', loadingBar),
  isVip: get<void, boolean>('/buyer_vip_order/get_vip_finish_time', loadingBar),
  isGiveVip: get<{ id?: Id }>('/buyer_vip_order/get_vip_finish_time_buy_info', loadingBar),
  getExistOrder: get<{ contacts_phone: string }, BusinessSettledOrder[]>('/buyer_business_settled/select_pay_status_by_phone'),
  getShopName: get<{ name: string; id: Id }>('/buyer_business_settled/select_name_by_phone_distinct'),
  getGoodsServicePage: page<FavourableProduct>('/buyer_favourable_product/select_buyer_favourable_product_page'),
  addBusinessSettled: post<NewBusinessSettledOrder>('/buyer_business_settled/insert_buyer_business_settled'),
  getBusinessSettledPage: page<BusinessSettledOrder>('/buyer_business_settled/select_buyer_business_settled_order_page'),
  getOrderDetail: get<{ id: Id; buy_order_status?: string }, SaleOrder>('/sale_order/get_sale_order_by_id_and_status'),
  getPayList: get<{ sale_order_id: Id; buyer_org_id?: Id; buyer_phone?: string }, DetailBill[]>('/sale_order_detailed/get_deposit_list_by_sale_order_id'),
  addCar: post<(PlateEntry & { id: Id })[]>('/sale_order_detailed/add_sale_order_detailed'),
  addAfterSales: postWhole<NewAfterSales>('/sale_order_detailed/add_after_sales'),
  isCancelOrder: get<void, boolean>('/buyer_company/get_buyer_company_pop'),
  setBuyerCompanyPop: get<void>('/buyer_company/update_buyer_company_pop'),
  getMemberLevelGroup: get<void, MemberLevelGroup[]>('/sale_order_detailed/get_member_level_group'),
  updateEvaluateBuyer: postWhole<ChangedEvaluation>('/evaluate/update_evaluate_buyer'),

  // Operations that no page uses yet. The sample back end may lack them.
  getInspectionDeliverVideo: get('/sale_order_detailed/get_inspection_deliver_video'),
  getDepositPayDetails: get('/sale_order_deposit/get_deposit_pay_details'),
  getSaleOrderTransportList: get('/sale_order_detailed/get_sale_order_transport_list', loadingBar),
  getEffectiveEvaluateBuyerPage: page<Evaluation>('/evaluate/get_effective_evaluate_buyer_page', loadingBar),
  getAllEvaluateCount: post('/evaluate/count_all_evaluate_buyer', loadingBar),
  updateSaleOrderReceiveAddress: post('/sale_order/update_sale_order_receive_address'),
  delOrder: get('/sale_order/delete_sale_order'),
  getSaleSettlementObligationData: get('/sale_settlement_order/get_sale_settlement_obligation_data'),
  addTransportOrder: post<NewTransportOrder, { id: Id }>('/transport_order/add_transport_order'),
  getVipConfig: get('/buyer_vip_order/get_activity_list'),
  cancelBuyerVipOrder: post('/buyer_vip_order/cancel_buyer_vip_order'),
  createUserVip: post('/buyer_vip_order/add_buyer_vip_order_buy'),
  getShop: get<{ contacts_phone: string }, BusinessSettledOrder[]>('/buyer_business_settled/select_type_by_phone'),
  getVipList: get('/buyer_vip_order/get_activity_list'),
  pageDeposit: page('/sale_order/get_sale_order_deposit_page'),
  payOrder: post('/sale_order_deposit/insert_sale_order_deposit'),
  getOrderPay: get('/sale_order_deposit/pay_sale_order_deposit'),
  getSaleOrderPage: page<SaleOrder>('/sale_order/get_sale_order_page'),
})
