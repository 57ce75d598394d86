import { describe, expect, it } from 'vitest'
import { isTabPagePath, targetOfLink, validateStartupTarget } from './target'

describe('the page that a link or message requests', () => {
  it.each([
    ['pages/mine/mine', '/pages/mine/mine'],
    [' /subPackages/mine-package/order/order?tabCurrent=5 ', '/subPackages/mine-package/order/order?tabCurrent=5'],
    ['今日报价更新啦', '/pages/quotation/quotation'],
    ['pages/index/index?title=%E6%8A%A5%E4%BB%B7%E6%9B%B4%E6%96%B0', '/pages/quotation/quotation'],
    ['pages/mine/mine.html', ''],
    ['https://elsewhere.example/pages/mine', ''],
    ['components/hot-update-pw/index', ''],
    ['javascript:alert(1)', ''],
    ['   ', ''],
    [undefined, ''],
  ])('%s', (text, address) => expect(validateStartupTarget(text)).toBe(address))

  it('knows the tab pages, with or without query', () => {
    expect(isTabPagePath('/pages/mine/mine?a=1')).toBe(true)
    expect(isTabPagePath('/pages/mine/attention')).toBe(false)
  })

  it.each([
    ['kalvora://extinfo=%2Fpages%2Fquotation%2Fquotation', 'pages/quotation/quotation?from=h5'],
    ['kalvora://extinfo=%2Fpages%2Fmine%2Fmine?a=%26', 'pages/mine/mine?a=%26&from=h5'],
    ['kalvora://ExtInfo=pages%2Fmine%2Fmine%3Fa%3D1', 'pages/mine/mine?a=1&from=h5'],
    ['/pages/mine/mine?name=A%26B', 'pages/mine/mine?name=A%26B&from=h5'],
    ['pages/100%/x', 'pages/100%/x?from=h5'],
    ['kalvora://', ''],
  ])('reads the link %s', (link, target) => expect(targetOfLink(link)).toBe(target))
})
