/*
 * Fills, checks and converts the form for opening a funds account. `emptyOpening` takes what is
 * known from the company, `findProblem` returns the first problem, and one of two converters
 * builds the request. The converters check neither the form nor the kind of company, so the caller
 * has to do both first.
 */
import type { NewEnterpriseFundAccount, NewFundAccount } from '@/api/records/funds'
import type { BuyerCompany } from '@/api/records/user'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'

/** The form for opening a funds account. Dates are "2024-03-05", or empty. */
export interface OpeningForm {
  name: string
  idNumber: string
  validFrom: string
  validUntil: string
  /**
   * Stands in for a missing `validUntil`; if both are set, the date wins.
   */
  longTerm: boolean
  /**
   * Neither converter sends this name.
   */
  accountHolderName: string
  account: string
  bankName: string
  bankCode: string
  phone: string
}

/**
 * Any other value, or none, makes the company an enterprise.
 */
export const isPersonal = ({ main_business }: BuyerCompany) => main_business === '主营个人业务'

export const emptyOpening = (company: BuyerCompany): OpeningForm => ({
  name: company.legal_person ?? '',
  idNumber: company.legal_person_id_card ?? '',
  validFrom: '',
  validUntil: '',
  longTerm: false,
  accountHolderName: (isPersonal(company) ? company.legal_person : company.enterprise_name) ?? '',
  account: '',
  bankName: '',
  bankCode: '',
  phone: '',
})

/**
 * `isMissing` returns true for a problem, which can also be a wrong format.
 */
type Check = [isMissing: (form: OpeningForm) => boolean, message: string, field: string]

const dates: Check[] = [
  [form => !form.validFrom, '请选择生效日期', '证件生效日期'],
  [form => !form.validUntil && !form.longTerm, '请选择失效日期', '证件失效日期'],
]
const bank: Check[] = [
  [form => !form.account, '请输入账户', '银行账户'],
  [form => !form.bankName, '请输入开户行', '开户行'],
  [form => !form.bankCode, '请输入开户行行号', '开户行行号'],
]
/**
 * The order decides which message appears. An empty phone number would fail the pattern too, so it
 * has to be checked before.
 */
const personalChecks: Check[] = [
  ...dates,
  ...bank,
  [form => !form.phone, '请输入银行预留手机号', '银行预留手机号'],
  [form => !/^1\d{10}$/.test(form.phone), '请输入正确的手机号', '银行预留手机号'],
]
/**
 * Here the phone number comes before the bank details, and its format isn't checked.
 */
const enterpriseChecks: Check[] = [...dates, [form => !form.phone, '请输入手机号', '银行预留手机号'], ...bank]

/**
 * The check's function is replaced by its result; message and field are passed on unchanged.
 */
export const findProblem = (form: OpeningForm, company: BuyerCompany): Problem | undefined =>
  firstProblem((isPersonal(company) ? personalChecks : enterpriseChecks).map(([isMissing, ...problem]) => [isMissing(form), ...problem]))

const digits = (date: string) => date.replaceAll('-', '')

/**
 * "2034-03-05" is sent as "20340305". Without an end date, the result depends on `longTerm`.
 */
const validity = ({ validFrom, validUntil, longTerm }: OpeningForm) =>
  ({ certValidDt: digits(validFrom), certInvalidDt: validUntil ? digits(validUntil) : longTerm ? '20991230' : '' })

/** The name and identity number of the person aren't sent: the back end knows them from the company. */
export const toPersonalAccount = (form: OpeningForm): NewFundAccount => ({
  ...validity(form),
  bindAcctNo: form.account,
  bindBankNo: form.bankCode,
  bindBankName: form.bankName,
  mobileNo: form.phone,
})

export const toEnterpriseAccount = (form: OpeningForm, company: BuyerCompany): NewEnterpriseFundAccount => ({
  ...validity(form),
  comName: company.enterprise_name ?? '',
  certNo: company.enterprise_unified_code ?? '',
  bindBankNo: form.bankCode,
  bindBankName: form.bankName,
  mobileNo: form.phone,
  legalRealName: form.name,
  legalCertNo: form.idNumber,
  bindAcctNo: form.account,
})
