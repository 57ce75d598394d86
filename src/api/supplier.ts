import { client } from './client'
import { defineService, get, page, post } from './service'

export const supplierApi = defineService(client, {
  getSupplierPage: page('/supplier/get_supplier_page'),
  getSellerCompanyManagePage: page('/supplier/get_seller_company_manage_page'),
  getSupplierById: get('/seller_company_manage/get_supplier_by_id'),
  selectBuyerFollowMerchantsSellerCompany: post('/buyer_follow_merchants/select_buyer_follow_merchants_seller_company'),
  insertBuyerFollowMerchants: post('/buyer_follow_merchants/insert_buyer_follow_merchants'),
  delBuyerFollowMerchants: get('/buyer_follow_merchants/del_buyer_follow_merchants'),
  getSupplierVirtualPhone: get('/seller_company_manage/get_supplier_virtual_phone'),
  getSellerCompanyGoodsPage: page('/supplier/get_seller_company_goods_page'),
})
