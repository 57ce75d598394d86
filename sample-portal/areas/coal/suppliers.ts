/*
 * Derives one merchant from each coal yard and keeps which users follow which merchant's shop. The
 * merchants' details are drawn from a generator seeded with their id; a few fixed ids stand for
 * special cases, such as a merchant still waiting for approval. Follows are created by the handler
 * for following and by showFollow, which toggles them; both look for an existing one first, so
 * that a user has one follow per shop.
 */
import type { FollowedStore } from '@/api/records/companies'
import { day, moment } from '../../clock'
import { companyName, mobileNumber, personName } from '../../names'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { Random } from '../../random'
import { collection } from '../../records'
import { coalYards } from './mines'

/** A merchant of the mall. */
export interface Supplier {
  id: number
  /**
   * The same value as id.
   */
  supplier_id: number
  /** The id of the merchant's own coal yard; 0 if there is none. */
  yard_id: number
  supplier_name: string
  seller_name: string
  seller_icon: string
  /** Tags, joined by ",". */
  seller_label: string
  quality_assurance: string
  /** Empty for merchants who aren't members. Members' goods can be ordered with the platform's service package, or by phone. */
  business_model: '' | '商家会员' | '担保交易'
  promotion_video: string
  /**
   * Paths of two pictures, joined by ",".
   */
  promotional_images: string
  company_introduction_images: string
  contact: string
  /**
   * Both phone fields hold the same number.
   */
  contact_phone: string
  contacts_phone: string
  buyerBusiness: { longitude: number; latitude: number }
  examine_status: '已通过' | '待审核'
  del: 0 | 1
  show_flag: boolean
  sort: number
  create_time: string
}

const labels = ['诚信商家', '源头煤厂', '现货充足', '当天装车', '支持验煤', '十年老店', '自有洗煤厂', '价格透明']

export const suppliers = collection<Supplier>('suppliers', () => coalYards.all().map((yard) => {
  // The offset ties the two ids together: yard 2002 becomes merchant 5002. The membership below
  // depends on the remainder by 6, here 4, which makes it a 商家会员. Changing the offset would also
  // move the special cases 5003, 5028 and 5029 to other yards.
  const id = yard.id + 3000
  const random = new Random(`merchant ${id}`)
  // The name of the shop, its logo and its poster are all built from this, so they stay in step.
  const brand = yard.short_name.replace('煤厂', '')
  const phone = mobileNumber(random)
  return {
    id,
    supplier_id: id,
    yard_id: yard.id,
    supplier_name: companyName(random, brand, yard.city),
    seller_name: `${brand}煤业`,
    seller_icon: `logo/${brand}煤业.png`,
    seller_label: random.some(labels, 3).join(','),
    quality_assurance: '诚信商家',
    business_model: id % 6 === 4 ? '商家会员' : id % 6 === 1 ? '担保交易' : '',
    promotion_video: id % 4 === 1 ? `video/yard/${id}.mp4` : '',
    promotional_images: [1, 2].map(n => `yard/shop-${id}-${n}.jpg`).join(','),
    company_introduction_images: `poster/${brand}煤业.jpg`,
    contact: personName(random),
    contact_phone: phone,
    contacts_phone: phone,
    buyerBusiness: { longitude: yard.longitude, latitude: yard.latitude },
    examine_status: id === 5029 ? '待审核' : '已通过',
    del: 0,
    show_flag: id !== 5028,
    sort: id - 5000,
    create_time: `${day(-random.whole(60, 800))} 10:00:00`,
  }
}))

interface ShopFollow extends FollowedStore {
  id: number
  buyer_user_id: number
  seller_supplier_id: number
  create_time: string
}

const follows = collection<ShopFollow>('shop-follows')

/**
 * The user comes first, then the merchant; the result is undefined if there is no such follow.
 */
const findFollow = (user: number, supplier: Supplier) =>
  follows.find(one => one.buyer_user_id === user && one.seller_supplier_id === supplier.id)

/**
 * Name, icon and tags are copied, so a follow keeps what the shop showed at that time. Doesn't
 * look for an existing follow: callers have to do that.
 */
const follow = (user: number, supplier: Supplier) => follows.add({
  buyer_user_id: user,
  seller_supplier_id: supplier.id,
  seller_company_id: supplier.id,
  seller_company_name: supplier.seller_name,
  seller_company_icon: supplier.seller_icon,
  seller_label: supplier.seller_label,
  create_time: moment(),
})

/** Whether the user follows the shop. If the button was tapped, this is changed first. */
export function showFollow(user: number, supplier: Supplier, isTapped: boolean): boolean {
  // Looked up before anything changes, because it decides both what a tap does and what is
  // returned.
  const known = findFollow(user, supplier)
  if (!isTapped)
    return Boolean(known)
  if (known)
    follows.remove(known.id)
  else
    follow(user, supplier)
  // After a tap the state is the opposite of the earlier one: a known follow has just been
  // removed, so the result is false.
  return !known
}

post('/supplier/get_seller_company_manage_page', visitor(({ body }) => pageOf(suppliers.all(), body)))

/** This merchant has goods for sale, but no shop yet. */
const withoutShop = 5003

get('/seller_company_manage/get_supplier_by_id', visitor(({ query }) => {
  // For a merchant without a shop, supplier is filled but sellerCompanyManage is null, which
  // differs from the refusal for an unknown id.
  const supplier = suppliers.get(query.id)
  return supplier
    ? answer({ supplier, sellerCompanyManage: supplier.id === withoutShop ? null : supplier, imBuyerBusinessSettled: null, favourableProduct: null })
    : refuse('商家不存在')
}))

/** A virtual number of the platform, for calls to the merchant. */
get('/seller_company_manage/get_supplier_virtual_phone', ({ query }) =>
  suppliers.get(query.id) ? answer(`1540000${String(query.id).padStart(4, '0')}`) : refuse('商家不存在'))

// Answers with a list, which is empty if the user doesn't follow the merchant. Ids are compared as
// text, whether they were sent as numbers or strings.
post('/buyer_follow_merchants/select_buyer_follow_merchants_seller_company', ({ body, user }) =>
  answer(follows.where(one => one.buyer_user_id === user.id && String(one.seller_supplier_id) === String(body.seller_supplier_id))))

post('/buyer_follow_merchants/select_buyer_follow_merchants_page', ({ body, user }) =>
  pageOf(follows.where(one => one.buyer_user_id === user.id), body))

// Following again returns the existing follow instead of adding a second.
post('/buyer_follow_merchants/insert_buyer_follow_merchants', ({ body, user }) => {
  const supplier = suppliers.get(body.seller_supplier_id)
  return supplier ? answer(findFollow(user.id, supplier) ?? follow(user.id, supplier), '关注成功') : refuse('商家不存在')
})

// The id is that of the follow, not of the merchant. An unknown id gives undefined here and is
// refused just like the follow of another user.
get('/buyer_follow_merchants/del_buyer_follow_merchants', ({ query, user }) => {
  if (follows.get(query.id)?.buyer_user_id !== user.id)
    return refuse('没有关注该商家')
  follows.remove(query.id)
  return answer(null, '已取消关注')
})
