/*
 * Binds the requests about buyer companies to the shared client: registering, switching, looking
 * up and reading documents. Most entries are built from a path alone. addBuyerCompanyRegister is
 * written out because it adds fixed fields; they come after the caller's, so they win over fields
 * of the same name. It is exported by itself so that accountApi can offer it as well.
 */
import { client } from './client'
import type { BusinessLicenseReading, BuyerCompanyRegistration, CompanyMembership, CompanyRegisterInfo, IdentityCardReading } from './records/companies'
import type { EnterpriseQuotation } from './records/enterprises'
import type { UserInfo } from './records/user'
import { defineService, get, getBy, loadingBar, page, post, postWhole } from './service'
import type { Endpoint } from './service'
import type { ApiResponse, Id } from './types'

/** Creates a company, whose documents may follow later. */
export const addBuyerCompanyRegister: Endpoint<(company: BuyerCompanyRegistration) => Promise<ApiResponse<{ id: Id }>>> = client => company =>
  client.post('/buyer_company/add_buyer_company_register', { ...company, source: '需完善企业', region_area: false }, '创建中')

/**
 * editBuyerCompanyRegister posts to the insert path, so one address takes both new and edited
 * companies. switchBuyerCompany answers with a UserInfo, not with a company.
 */
export const buyerCompanyApi = defineService(client, {
  getEnterpriseQuotationList: get<void, EnterpriseQuotation[] | null>('/enterprise_quotation/get_enterprise_quotation_list'),
  getEnterpriseQuotationPicture: getBy<string | null>('id', '/quote_picture/company_index/get_quote_picture'),
  addBuyerCompanyRegister,
  editBuyerCompanyRegister: postWhole<BuyerCompanyRegistration, { id?: Id } | null>('/buyer_company/insert_buyer_company'),
  getBuyerCompanyPage: page<CompanyMembership>('/buyer_company/get_buyer_company_page'),
  switchBuyerCompany: post<{ user_id?: Id; company_id: Id }, UserInfo>('/buyer_company/switch_buyer_company'),
  getBuyerCompanyDetermine: get<void, boolean>('/buyer_company/get_buy_company_determine'),
  getRegisterInfoById: get<{ id: Id }, CompanyRegisterInfo>('/buyer_company/select_by_id', loadingBar),
  selectBuyerCompanyByIdCard: get<{ person_id_card: string }, { information_locked?: boolean } | null>('/buyer_company/select_buyer_company_by_legal_person_id_card', loadingBar),
  getBusinessLicense: get<{ file: string }, BusinessLicenseReading>('/buyer_company/get_business_license'),
  getIdentityCard: get<{ file: string }, IdentityCardReading>('/buyer_company/get_identity_card'),
})
