import { client } from './client'
import { defineService, get, getBy, page, post } from './service'
import type { Endpoint } from './service'
import type { ApiResponse, Json } from './types'

/** A new company; its documents may follow later. */
export const addBuyerCompanyRegister: Endpoint<(company: Json) => Promise<ApiResponse>> = client => company =>
  client.post('/buyer_company/add_buyer_company_register', { ...company, source: '需完善企业', region_area: false }, '创建中')

export const buyerCompanyApi = defineService(client, {
  getEnterpriseQuotationList: get<void>('/enterprise_quotation/get_enterprise_quotation_list'),
  getEnterpriseQuotationPicture: getBy('id', '/quote_picture/company_index/get_quote_picture'),
  addBuyerCompanyRegister,
  editBuyerCompanyRegister: post('/buyer_company/insert_buyer_company'),
  getBuyerCompanyPage: page('/buyer_company/get_buyer_company_page'),
  switchBuyerCompany: post('/buyer_company/switch_buyer_company'),
  getBuyerCompanyDetermine: get<void>('/buyer_company/get_buy_company_determine'),
  getRegisterInfoById: get('/buyer_company/select_by_id', '加载中'),
  selectBuyerCompanyByIdCard: get('/buyer_company/select_buyer_company_by_legal_person_id_card', '加载中'),
  getBusinessLicense: get('/buyer_company/get_business_license'),
  getIdentityCard: get('/buyer_company/get_identity_card'),
})
