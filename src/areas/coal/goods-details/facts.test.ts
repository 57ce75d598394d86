import { expect, it, vi } from 'vitest'
import { heatPrice, readIndicators, readParameters, readSeller } from './facts'
import { readDetailPictures, readMedia } from './media'

vi.mock('@/settings', () => ({ ossBaseUrl: 'oss/' }))

it('shows a poster for each video before the pictures', () => {
  expect(readMedia({
    video_url: 'a.mp4, b.mp4?token=1,2',
    video_cover_details_url: 'ab.jpg',
    explore_video: 'c.mp4,,d.mp4',
    explore_video_cover_url: 'c.jpg',
    picture_product_urls: '1.jpg,2.jpg',
  })).toEqual({
    videos: ['oss/a.mp4', 'oss/b.mp4', 'oss/c.mp4', 'oss/d.mp4'],
    covers: ['oss/ab.jpg', 'oss/ab.jpg', 'oss/c.jpg', 'oss/d.mp4?x-oss-process=video/snapshot,t_0,f_jpg,ar_auto', 'oss/1.jpg', 'oss/2.jpg'],
  })
  expect(readMedia({ picture_product_urls: '' })).toEqual({ covers: [], videos: [] })
})

it('shows the inspection before the pictures of the seller, whatever groups there are', () => {
  const group = (...paths: string[]) => paths.map((picture_address, id) => ({ id, picture_address }))
  expect(readDetailPictures({ picture_inspect_url: 'i', goods_detail: { 产品数据图: group('d'), 商品主图: group('a', 'b') } })).toEqual(['oss/i', 'oss/a', 'oss/b', 'oss/d'])
  expect(readDetailPictures({ picture_inspect_url: '' })).toEqual([])
})

it.each([
  ['块煤', '热值 生产工艺'],
  ['煤泥', '高位热值 低位热值'],
  ['矸石', '矸石种类 高位热值 低位热值'],
])('describes %s by %s', (product_type, parameters) => {
  const goods = { product_type, calorific_value: 5800, lower_calorific_value: 3200, higher_calorific_value: 3500 }
  const always = ['装车方式', '装车费用']
  expect(readParameters(goods).map(([name]) => name).filter(name => !always.includes(name)).join(' ')).toBe(parameters)
})

it('compares coking coal by its indices and powder coal by the price of its heat', () => {
  const goods = { goods_price: 412, calorific_value: 4650, sulfur_value: 0.4, ash_value: 0 }
  expect(readIndicators({ ...goods, product_type: '焦煤' })).toEqual([['粘结指数', '-'], ['硫分', 0.4]])
  expect(readIndicators({ ...goods, product_type: '块煤' })).toEqual([])
  expect(['原粉煤', '块煤'].map(product_type => heatPrice({ ...goods, product_type }))).toEqual(['0.089', undefined])
})

it('names the seller by what the merchant chose, and none for the platform', () => {
  const sellerCompany = { name: '公司', seller_name: '店', seller_label: '老店', sellerCompanyManage: { seller_name: '新店', quality_assurance: '保质' } }
  expect(readSeller({ goods_type: '诚信商家', sellerCompany })).toEqual({ name: '新店', icon: undefined, tag: '老店' })
  expect(readSeller({ goods_type: '诚信商家', sellerCompany: {}, seller_name: '张三' })).toEqual({ name: '张三', icon: undefined, tag: '诚信商家' })
  expect(readSeller({ goods_type: '自营商家', sellerCompany })).toBeUndefined()
})
