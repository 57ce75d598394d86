import { describe, expect, it } from 'vitest'
import type { CompanyForm } from './company-form'
import { emptyForm, findFormProblem, isStillValid } from './company-form'
import { companyKinds } from './kinds'

describe('an identity card is still valid', () => {
  const noon = new Date(2026, 4, 20, 12)
  it.each([
    ['2016.05.20-长期', true],
    ['2016.05.21-2026.05.21', true],
    ['2016.05.20-2026.05.20', false],
    ['2016.05.19-2026.05.19', false],
    ['2016.05.20', false],
    ['', false],
  ])('%s: %s', (period, isValid) => expect(isStillValid(period, noon)).toBe(isValid))
})

describe('the first problem is reported', () => {
  const filled = (change: (form: CompanyForm) => unknown): CompanyForm => {
    const form: CompanyForm = {
      ...emptyForm(),
      idCard: { name: '郝春生', idnumber: '9999' },
      yinyeCard: { name: '煤场', enterpriseCode: '91', legalPerson: '郝春生' },
      storeCard: { name: '东胜（暖冬）煤店' },
      address: { realityAddress: '内蒙古', regionAddress: '', detailAddress: '1号' },
      zhengImg: 'a',
      fanImg: 'b',
      yinyeImg: 'c',
    }
    change(form)
    return form
  }
  it.each([
    ['企业', '', () => {}],
    ['企业', '请上传营业执照！', form => form.yinyeImg = form.zhengImg = ''],
    ['企业', '请选择实际经营地址！', form => form.address.realityAddress = form.zhengImg = ''],
    ['企业', '请上传证件正面照片！', form => form.zhengImg = form.fanImg = ''],
    ['企业', '请上传证件反面照片！', form => form.fanImg = form.idCard.name = ''],
    ['企业', '身份证姓名与营业执照名称不一致！', form => form.yinyeCard.legalPerson = '祁守业'],
    ['个体工商户', '身份证姓名与营业执照法人姓名不一致！', form => form.yinyeCard.legalPerson = form.idCard.name = ''],
    ['个体工商户', '', form => form.address.detailAddress = ''],
    ['个人', '', form => form.yinyeImg = ''],
    ['个人', '请输入企业（煤厂）名称！', form => form.storeCard.name = ''],
    ['个人', '企业（煤厂）名称不能含有特殊字符！', form => form.storeCard.name = '暖冬 煤店'],
    ['个人', '企业（煤厂）名称不能含有特殊字符！', form => form.storeCard.name = '暖冬(煤店)'],
    ['个人', '请输入详细经营地址！', form => form.address.detailAddress = ''],
  ] as [keyof typeof companyKinds, string, (form: CompanyForm) => unknown][])('%s: %s', (kind, problem, change) =>
    expect(findFormProblem(filled(change), companyKinds[kind].checks)?.message ?? '').toBe(problem))
})
