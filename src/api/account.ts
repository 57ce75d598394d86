/*
 * Gathers the requests for logging in, loading the user and registering a company, all bound to
 * the shared client. Entries give a path and, where known, the types of the request and its
 * answer. The SMS code, the login and the token lookup are separate calls, and nothing here
 * enforces their order or keeps the user they return.
 */
import { addBuyerCompanyRegister } from './buyer-company'
import { client } from './client'
import type { BuyerCompanyRegistration } from './records/companies'
import type { Banner } from './records/home'
import type { LoginCaptchaChallenge, LoginRequest, SmsCodeRequest, StsToken } from './records/login'
import type { UserInfo } from './records/user'
import { defineService, get, loadingBar, page, post, postWhole } from './service'
import type { Id } from './types'

/**
 * addBuyerCompanyRegister is the same endpoint that buyerCompanyApi offers, so a change to it
 * affects both. insertBuyerCompany shares its path with editBuyerCompanyRegister there. The phone
 * number is called `mobile` for the captcha but `phone` in getVerificationCode.
 */
export const accountApi = defineService(client, {
  generateLoginCaptcha: post<{ mobile: string; scene: 'BUYER_SMS_LOGIN' }, LoginCaptchaChallenge>('/buyer_user/login_captcha/generate'),
  sendLoginSmsCode: post<SmsCodeRequest, { retryAfter?: number }>('/buyer_user/send_login_sms_code'),
  getVerificationCode: get<{ phone: string }, UserInfo>('/buyer_user/get_verification_code'),
  getBuyerUserLogin: post<LoginRequest, UserInfo>('/buyer_user/get_buyer_user_login'),
  getStsToken: get<void, StsToken>('/storage/get_sts_token'),
  getBuyerUserByToken: get<void, UserInfo>('/buyer_user/get_buyer_user_by_token'),
  getBanner: page<Banner>('/banner/get_banner'),
  insertPushDeviceId: post('/push_device/insert_push_device_id'),
  addBuyerCompanyRegister,
  insertBuyerCompany: postWhole<BuyerCompanyRegistration, { id?: Id } | null>('/buyer_company/insert_buyer_company'),

  // Operations that no page uses yet. The sample back end may lack them.
  getBuyerCompanyPage: page('/buyer_company/get_buyer_company_page'),
  switchBuyerCompany: post('/buyer_company/switch_buyer_company'),
  getBuyCompanyDetermine: get<void>('/buyer_company/get_buy_company_determine'),
  selectById: get('/buyer_company/select_by_id', loadingBar),
  selectBuyerCompanyByLegalPersonIdCard: get('/buyer_company/select_buyer_company_by_legal_person_id_card', loadingBar),
  getBusinessLicense: get('/buyer_company/get_business_license'),
  getIdentityCard: get('/buyer_company/get_identity_card'),
  wechatLoginByCode: post('/buyer_user/wechat_login_by_code'),
  getJsSdkSign: get('/buyer_user/get_js_sdk_sign'),
})
