/*
 * Serves the pages on a company's staff, its material, the stores it follows and the price history
 * of goods. Staff are added by phone number but removed by id, so a page needs the staff list
 * before it can remove somebody.
 */
import { client } from './client'
import type { CompanyMaterial, CompanyWithMaterial, FollowedStore, StaffMember, StaffRole } from './records/companies'
import type { GoodsPriceAdjustment } from './records/goods'
import { defineService, get, getBy, loadingBar, page, post } from './service'
import type { Id } from './types'

/**
 * Where `loadingBar` is spread, `loading` comes after it, so the text given here wins over one in
 * the shared options. `getBuyCompanyType` may answer an empty string instead of a role, and a
 * region manager may have no `phone`. `getStorefrontList` has the same name as an entry in
 * `consultInfoApi` but another address.
 */
export const companyManageApi = defineService(client, {
  getPageUserCompany: page<StaffMember>('/customer_details/get_page_user_company', { ...loadingBar, loading: '获取中...' }),
  addPersonnel: post<{ phone: string }>('/customer_details/add_personnel', '添加中...'),
  delPersonnel: get<{ id: Id }>('/customer_details/del_personnel', '删除中...'),
  getBuyCompanyType: get<void, StaffRole | ''>('/buyer_company/get_buy_company_type', { ...loadingBar, loading: '加载中...' }),
  selectById: getBy<CompanyWithMaterial>('id', '/buyer_company/select_by_id'),
  getRegionManager: post<{ im_buyer_company_id: Id }, { phone?: string }[]>('/seller_region/get_region_manager'),
  insertBuyerCompanyMaterial: post<CompanyMaterial>('/buyer_company_material/insert_buyer_company_material'),
  selectBuyerFollowMerchantsPage: page<FollowedStore>('/buyer_follow_merchants/select_buyer_follow_merchants_page'),
  getGoodsExecuteHistory: post<{ goods_id: Id }, GoodsPriceAdjustment[]>('/seller_goods/get_goods_execute_history'),

  // Operations that no page uses yet. The sample back end may lack them.
  updateCoalYardName: post('/customer_details/update_coal_yard_name', '获取中...'),
  getAllBuyerCompanyByUserId: getBy('user_id', '/buyer_company/get_all_buyer_company_by_user_id'),
  insertBuyerFollowMerchants: post('/buyer_follow_merchants/insert_buyer_follow_merchants'),
  delBuyerFollowMerchants: get('/buyer_follow_merchants/del_buyer_follow_merchants'),
  getStorefrontList: post('/storefront/get_storefront_list', loadingBar),
  getSellerCompanyManageById: get('/seller_company_manage/get_seller_company_manage_by_id', loadingBar),
  selectBuyerFollowMerchantsSellerCompany: post('/buyer_follow_merchants/select_buyer_follow_merchants_seller_company', { ...loadingBar, loading: '加载中...' }),
})
