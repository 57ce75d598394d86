import { client } from './client'
import type { FollowedStore, ListedSupplier, NewShopFollow, Shop, Supplier } from './records/companies'
import { defineService, get, page, post } from './service'
import type { Id } from './types'

export const supplierApi = defineService(client, {
  getSellerCompanyManagePage: page<Supplier>('/supplier/get_seller_company_manage_page'),
  getSupplierById: get<{ id: Id }, Shop>('/seller_company_manage/get_supplier_by_id'),
  selectBuyerFollowMerchantsSellerCompany: post<{ seller_supplier_id: Id; buyer_user_id: Id }, FollowedStore[]>('/buyer_follow_merchants/select_buyer_follow_merchants_seller_company'),
  insertBuyerFollowMerchants: post<NewShopFollow>('/buyer_follow_merchants/insert_buyer_follow_merchants'),
  delBuyerFollowMerchants: get<{ id: Id }>('/buyer_follow_merchants/del_buyer_follow_merchants'),
  getSupplierVirtualPhone: get<{ id: Id }, string>('/seller_company_manage/get_supplier_virtual_phone'),
  getSellerCompanyGoodsPage: page<ListedSupplier>('/supplier/get_seller_company_goods_page'),

  // Operations that no page uses yet. The sample back end may lack them.
  getSupplierPage: page('/supplier/get_supplier_page'),
})
