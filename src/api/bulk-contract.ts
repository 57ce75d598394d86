/*
 * Binds the requests for adding, reading and confirming a bulk contract, and for the platform's
 * contract documents, to the shared client.
 */
import { client } from './client'
import type { BulkContract, ContractSigning, ContractWish, DeliveryPlan } from './records/bulk-trade'
import type { PlatformContract } from './records/guides'
import { defineService, get, loadingBar, page, post, postWhole } from './service'
import type { Id } from './types'

/**
 * The ids of the two kinds of contract have the same type but aren't interchangeable.
 * getBulkContract reads the same path as getBulkContractById in bulkTradeApi.
 */
export const bulkContractApi = defineService(client, {
  addBulkContract: post<ContractWish>('/bulk_contract/add_bulk_contract'),
  getBulkContract: get<{ id: Id }, BulkContract>('/bulk_contract/get_bulk_contract'),
  updateBulkContractConfirm: postWhole<ContractSigning>('/bulk_contract/update_bulk_contract_confirm'),
  getPlatformContractPage: page<PlatformContract>('/platform_contract/get_platform_contract_page', loadingBar),
  updateContractDownCount: get<{ id: Id }>('/platform_contract/update_contract_down_count'),

  // Operations that no page uses yet. The sample back end may lack them.
  getBulkPurchasePlan: get<{ id: Id }, DeliveryPlan>('/bulk_purchase_plan/get_bulk_purchase_plan'),
})
