import { expect, it } from 'vitest'
import type { CompanyWithMaterial } from '@/api/records/companies'
import { readForm, writeForm } from './company-form'

it('changes what the form shows, and keeps owner, papers and place of the company', () => {
  const company = {
    id: 7,
    owner_id: 3,
    company_name: '沙圪澜煤炭',
    self_support: '个人',
    main_business: '主营个人业务',
    id_card_photo_a: 'card.png',
    province: '陕西省',
    city: '榆林市',
    district: '神木市',
    location: { lat: 38.8, lng: 110.4 },
    periodTime: '2016.05.20-长期',
  } satisfies CompanyWithMaterial & { owner_id: number }
  expect(writeForm(company, { ...readForm(company), custname: ' 吕经理 ', logo: ['logo.png'] })).toMatchObject({
    id: 7,
    owner_id: 3,
    company_name: '沙圪澜煤炭',
    custname: '吕经理',
    head_pic: 'logo.png',
    id_card_photo_a: 'card.png',
    county: '神木市',
    ship_address: '陕西省榆林市神木市',
    region_address: '陕西省,榆林市',
    latitude: 38.8,
    legal_person_id_card_expiration_date: '2016.05.20-长期',
  })
})
