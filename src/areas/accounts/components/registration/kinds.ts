import type { MainBusiness, SelfSupport } from '@/api/records/user'
import type { Check } from './company-form'
import { checks, isSomebodyElse } from './company-form'

/** What differs between the forms of the three kinds of company. */
interface CompanyKind {
  /** Titles of the page: when a company is registered, and when its information is completed later. */
  titles: { create: string; complete: string }
  replyPrefix: 'registerEnterprise' | 'registerIndividual' | 'registerIndividualBusiness'
  /** Label of the name on the licence. Missing for personal stores, which have no licence. */
  licenceName?: string
  maxDetailLength?: number
  detailPlaceholder?: string
  personTitle: string
  mainBusiness: (chosen?: string) => MainBusiness
  checks: readonly Check[]
}

const licenceChecks = (otherPerson: string): Check[] =>
  [checks.licence, checks.address, checks.front, checks.back, [isSomebodyElse, otherPerson, '证件照片']]

export const companyKinds: Record<SelfSupport, CompanyKind> = {
  企业: {
    titles: { create: '创建企业店铺（煤厂）', complete: '完善企业店铺（煤厂）' },
    replyPrefix: 'registerEnterprise',
    licenceName: '企业名称',
    maxDetailLength: 50,
    detailPlaceholder: '请输入详细经营地址;',
    personTitle: '法人信息',
    mainBusiness: () => '主营企业业务',
    checks: licenceChecks('身份证姓名与营业执照名称不一致！'),
  },
  个体工商户: {
    titles: { create: '创建个人店铺（煤厂）', complete: '完善个人店铺（煤厂）' },
    replyPrefix: 'registerIndividualBusiness',
    licenceName: '个体工商户名称',
    personTitle: '经营者信息',
    mainBusiness: chosen => chosen === '1' ? '主营个人业务' : '主营企业业务',
    checks: licenceChecks('身份证姓名与营业执照法人姓名不一致！'),
  },
  个人: {
    titles: { create: '创建个人店铺（煤厂）', complete: '完善买家企业（煤厂）' },
    replyPrefix: 'registerIndividual',
    personTitle: '经营者信息',
    mainBusiness: () => '主营个人业务',
    checks: [checks.front, checks.person, checks.idNumber, checks.back, checks.name, checks.nameCharacters, checks.address, checks.detailAddress],
  },
}
