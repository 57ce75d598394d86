import { moment } from '../clock'
import { collection } from '../records'
import type { User } from './users'

/** A buyer's company, which the app also calls a store or a coal yard. */
export interface Company {
  id: number
  company_name: string
  /** The kind of store. */
  self_support: '个人' | '个体工商户' | '企业'
  main_business: '主营个人业务' | '主营企业业务'
  owner_id: number
  head_pic: string
  phone: string
  custname: string
  create_time: string
  /** "需完善企业" until the documents are there. */
  source: string
  enterprise_name: string
  enterprise_unified_code: string
  legal_person: string
  legal_person_id_card: string
  /** As the card says it: "2016.05.20-2036.05.20". */
  legal_person_id_card_expiration_date: string
  id_card_photo_a: string
  id_card_photo_b: string
  business_license_photo: string
  /** Province, city and district run together. */
  ship_address: string
  /** Province and city, joined by a comma. */
  region_address: string
  detail_address: string
  province: string
  city: string
  county: string
  latitude?: number
  longitude?: number
}

const place = {
  ship_address: '内蒙古自治区鄂尔多斯市东胜区',
  region_address: '内蒙古自治区,鄂尔多斯市',
  province: '内蒙古自治区',
  city: '鄂尔多斯市',
  county: '东胜区',
  latitude: 39.8176,
  longitude: 110.0293,
}

const documents = {
  id_card_photo_a: 'trade-store-app/sample/id-card-front-1.png',
  id_card_photo_b: 'trade-store-app/sample/id-card-back-1.png',
  legal_person_id_card_expiration_date: '2016.05.20-2036.05.20',
}

/** The fields that a company has from its first day. */
const blank = {
  head_pic: '',
  source: '',
  enterprise_name: '',
  enterprise_unified_code: '',
  legal_person: '',
  legal_person_id_card: '',
  legal_person_id_card_expiration_date: '',
  id_card_photo_a: '',
  id_card_photo_b: '',
  business_license_photo: '',
}

/** Enough stores to page through. */
const yards = Array.from({ length: 25 }, (_, i) => ({
  ...blank,
  ...place,
  ...documents,
  id: 2101 + i,
  company_name: `槐岭${i + 1}号煤场`,
  self_support: '个体工商户' as const,
  main_business: i % 3 ? '主营个人业务' as const : '主营企业业务' as const,
  owner_id: 1007,
  phone: '13800000007',
  custname: '石敬岳',
  create_time: moment(-60 * 24 * (400 - i * 10)),
  enterprise_name: `槐岭${i + 1}号煤场`,
  enterprise_unified_code: `92990000MA0SAMP${String(i).padStart(2, '0')}X`,
  legal_person: '石敬岳',
  legal_person_id_card: '999901197810080036',
  business_license_photo: 'trade-store-app/sample/business-license-7.png',
  detail_address: `煤炭物流园${i + 1}号`,
}))

// No district has the code 9999, so the identity numbers are nobody's.
export const companies = collection<Company>('companies', () => [
  {
    ...blank,
    ...place,
    ...documents,
    id: 2002,
    company_name: '罕台温暖煤炭店',
    self_support: '个人',
    main_business: '主营个人业务',
    owner_id: 1002,
    phone: '13800000002',
    custname: '郝春生',
    create_time: moment(-60 * 24 * 210),
    legal_person: '郝春生',
    legal_person_id_card: '999901198204160019',
    detail_address: '罕台镇运煤路18号',
  },
  {
    ...blank,
    ...place,
    ...documents,
    id: 2003,
    company_name: '鄂尔多斯市禾岭能源有限公司',
    self_support: '企业',
    main_business: '主营企业业务',
    owner_id: 1003,
    head_pic: 'trade-store-app/sample/store-3.png',
    phone: '13800000003',
    custname: '周启明',
    create_time: moment(-60 * 24 * 480),
    enterprise_name: '鄂尔多斯市禾岭能源有限公司',
    enterprise_unified_code: '91990000MA0SAMPL3X',
    legal_person: '周启明',
    legal_person_id_card: '999901198503120017',
    business_license_photo: 'trade-store-app/sample/business-license-3.png',
    detail_address: '天骄路66号禾岭大厦9层',
  },
  {
    ...blank,
    ...place,
    ...documents,
    id: 2013,
    company_name: '禾岭煤炭经营部',
    self_support: '个体工商户',
    main_business: '主营个人业务',
    owner_id: 1003,
    phone: '13800000003',
    custname: '周启明',
    create_time: moment(-60 * 24 * 300),
    enterprise_name: '禾岭煤炭经营部',
    enterprise_unified_code: '92990000MA0SAMPL3Y',
    legal_person: '周启明',
    legal_person_id_card: '999901198503120017',
    business_license_photo: 'trade-store-app/sample/business-license-13.png',
    detail_address: '煤炭物流园B区7号',
  },
  {
    ...blank,
    ...place,
    ...documents,
    id: 2004,
    company_name: '榆林市朔原煤业有限公司',
    self_support: '企业',
    main_business: '主营企业业务',
    owner_id: 1004,
    head_pic: 'trade-store-app/sample/store-4.png',
    phone: '13800000004',
    custname: '马德海',
    create_time: moment(-60 * 24 * 900),
    enterprise_name: '榆林市朔原煤业有限公司',
    enterprise_unified_code: '91990000MA0SAMPL4X',
    legal_person: '马德海',
    legal_person_id_card: '999901197511230015',
    business_license_photo: 'trade-store-app/sample/business-license-4.png',
    ship_address: '陕西省榆林市榆阳区',
    region_address: '陕西省,榆林市',
    province: '陕西省',
    city: '榆林市',
    county: '榆阳区',
    latitude: 38.2775,
    longitude: 109.7210,
    detail_address: '金鸡滩镇矿区路1号',
  },
  {
    ...blank,
    ...place,
    ...documents,
    id: 2005,
    company_name: '乌兰木伦昌顺煤炭店',
    self_support: '个人',
    main_business: '主营个人业务',
    owner_id: 1005,
    phone: '13800000005',
    custname: '贾有财',
    create_time: moment(-60 * 24 * 350),
    legal_person: '贾有财',
    legal_person_id_card: '999901196909090013',
    detail_address: '乌兰木伦镇南街3号',
  },
  {
    ...blank,
    ...place,
    id: 2006,
    company_name: '准格尔旗沙圪煤炭有限公司',
    self_support: '企业',
    main_business: '主营企业业务',
    owner_id: 1006,
    phone: '13800000006',
    custname: '吕晓芸',
    create_time: moment(-60 * 24 * 12),
    source: '需完善企业',
    detail_address: '薛家湾镇工业路29号',
  },
  ...yards,
])

export const currentCompany = (user: User) => companies.get(user.company_id)
