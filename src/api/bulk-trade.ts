/*
 * Binds the requests of bulk trade to the shared client, from contracts through delivery plans and
 * waybills to settlements and fund accounts. Each stage has its own path prefix, and most have a
 * paged list, a lookup by id and operations that change the status. Nothing is kept between calls
 * and no order is enforced here, so a caller that needs the new state after a change has to
 * request it.
 */
import { client } from './client'
import type {
  BulkContract,
  BulkOperationLogEntry,
  BulkSales,
  BulkSettlement,
  BulkSettlementDetail,
  BulkWaybill,
  CountQuery,
  DeliveryPlan,
  LoadingNote,
  PlanChange,
  PlanWish,
  SellerGroupData,
  SellerSettlementGroup,
  SellerStatisticsSummary,
  SettlementChange,
  SettlementWish,
  StatusCounts,
  UnloadingNote,
} from './records/bulk-trade'
import type { FundAccount } from './records/funds'
import type { SellerBulkContractInfo } from './records/membership'
import { defineService, get, page, post, postWhole } from './service'
import type { Id } from './types'

/**
 * Serves contracts, plans, waybills and settlements alike. The type doesn't tell them apart, so
 * the caller must pass the id of the kind that the path expects.
 */
interface ById { id: Id }

/**
 * Several entries look alike but differ. getBulkPurchasePlan and getBulkPurchasePlanById are the
 * same request, so a new path must be set in both. updateRejectSettlement posts a
 * SettlementChange, whereas updateSettlementReject sends only an id to another path. The subscript
 * requests return counts by status, with separate paths for buyer and seller. The settlement pages
 * differ in their rows, too: sellers get groups, buyers get single settlements.
 * getBulkPurchaseDetailedList returns a plain array for one buyer, one seller and one settlement
 * status, unlike the paged list of waybills.
 */
export const bulkTradeApi = defineService(client, {
  getGroupData: post<BulkSales, SellerGroupData>('/bulk_contract/get_group_data'),
  getSellerBulkContractInfo: get<void, SellerBulkContractInfo>('/bulk_contract/get_seller_info'),
  getSellerStatisticsSummary: get<BulkSales, SellerStatisticsSummary>('/bulk_business_statistics/get_seller_statistics_summary'),
  getBulkContractPage: page<BulkContract>('/bulk_contract/get_bulk_contract_page'),
  getBuyerBulkContractSubscript: post<CountQuery, StatusCounts>('/bulk_contract/get_buyer_bulk_contract_subscript'),
  getSellerBulkContractSubscript: post<CountQuery, StatusCounts>('/bulk_contract/get_seller_bulk_contract_subscript'),
  updateBulkContractStatusCancel: get<ById>('/bulk_contract/update_bulk_contract_status_cancel'),
  getBulkContractById: get<ById, BulkContract>('/bulk_contract/get_bulk_contract'),
  updateBulkContractCompleted: get<ById>('/bulk_contract/update_bulk_contract_completed'),
  getBulkPlanLogList: get<ById, BulkOperationLogEntry[]>('/bulk_operation_log/get_bulk_plan_log_list'),
  addBulkPurchaseDetailed: post<LoadingNote>('/bulk_purchase_detailed/add_bulk_purchase_detailed'),
  updateInProgressPlan: postWhole<PlanChange>('/bulk_purchase_plan/update_in_progress_plan'),
  addBulkPurchasePlan: post<PlanWish>('/bulk_purchase_plan/add_bulk_purchase_plan'),
  getBulkPurchasePlanPage: page<DeliveryPlan>('/bulk_purchase_plan/get_bulk_purchase_plan_page'),
  getBulkPurchasePlan: get<ById, DeliveryPlan>('/bulk_purchase_plan/get_bulk_purchase_plan'),
  getBuyerBulkPurchasePlanSubscript: post<CountQuery, StatusCounts>('/bulk_purchase_plan/get_buyer_bulk_purchase_plan_subscript'),
  getSellerBulkPurchasePlanSubscript: post<CountQuery, StatusCounts>('/bulk_purchase_plan/get_seller_bulk_purchase_plan_subscript'),
  updatePurchasePlanCancel: get<ById>('/bulk_purchase_plan/update_purchase_plan_cancel'),
  getBulkPurchasePlanById: get<ById, DeliveryPlan>('/bulk_purchase_plan/get_bulk_purchase_plan'),
  updatePurchasePlanConfirm: get<ById>('/bulk_purchase_plan/update_purchase_plan_confirm'),
  updatePurchasePlanConfirmAgain: get<ById>('/bulk_purchase_plan/update_purchase_plan_confirm_again'),
  updatePurchasePlanCompleted: get<ById>('/bulk_purchase_plan/update_purchase_plan_completed'),
  getBulkDetailedLogList: get<ById, BulkOperationLogEntry[]>('/bulk_operation_log/get_bulk_detailed_log_list'),
  updateReceiveDetailed: post<UnloadingNote>('/bulk_purchase_detailed/update_receive_detailed'),
  getBulkPurchaseDetailedPage: page<BulkWaybill>('/bulk_purchase_detailed/get_bulk_purchase_detailed_page'),
  getBulkPurchaseDetailedById: get<ById, BulkWaybill>('/bulk_purchase_detailed/get_bulk_purchase_detailed'),
  updateSettlementConfirm: get<ById>('/bulk_settlement/update_settlement_confirm'),
  updateRejectSettlement: post<SettlementChange>('/bulk_settlement/update_reject_settlement'),
  updateSettlementReject: get<ById>('/bulk_settlement/update_settlement_reject'),
  getSettlementDetail: get<ById, BulkSettlementDetail>('/bulk_settlement/get_settlement_detail'),
  addBulkSettlement: post<SettlementWish>('/bulk_settlement/add_settlement'),
  getBulkPurchaseDetailedList: post<{ buyer_org_id: Id; seller_org_id: Id; settle_status: BulkWaybill['settle_status'] }, BulkWaybill[]>('/bulk_purchase_detailed/get_bulk_purchase_detailed_list'),
  getSellerSettlementPage: page<SellerSettlementGroup>('/bulk_settlement/get_seller_settlement_page'),
  getBuyerSettlementPage: page<BulkSettlement>('/bulk_settlement/get_buyer_settlement_page'),
  getBuyerFundAccount: get<void, FundAccount>('/fund_account/get_fund_account'),
  getSupplierFundAccount: get<void, FundAccount>('/fund_account/get_supplier_fund_account'),

  // Operations that no page uses yet. The sample back end may lack them.
  getBulkSettlementLogList: get('/bulk_operation_log/get_bulk_settlement_log_list'),
})
