import { decodeText } from '@/utils/url'
import { tabs } from '../tabs'

const pageAddress = /^\/(?:pages|subPackages)(?:\/[\w-]+)+(?:\?.*)?$/

/**
 * The address of the page that a link, a push message or a poster requests, or an empty string if the text isn't a page address.
 * Doesn't check whether the app has this page. A text that contains "报价更新" (prices updated) always opens the prices.
 */
export function validateStartupTarget(text: unknown): string {
  if (typeof text !== 'string' || !text.trim())
    return ''
  if (decodeText(text).includes('报价更新'))
    return '/pages/quotation/quotation'
  const address = text.trim().replace(/^(?!\/)/, '/')
  return pageAddress.test(address) ? address : ''
}

export function isTabPagePath(address: string): boolean {
  const [path] = address.split('?')
  return tabs.some(tab => `/${tab.route}` === path)
}

/**
 * Reads the page address from the launch arguments of a link: without the scheme and "extinfo=", and with "from=h5", which marks
 * it as coming from outside. If the whole link is encoded, all of it is decoded. If its query is readable, only the path is
 * decoded, because the page stack decodes each value of the query.
 */
export function targetOfLink(link: string): string {
  const [path = '', ...query] = link.trim().replace(/^.*?:\/\//, '').replace(/^extinfo=/i, '').split('?')
  const text = [decodeText(path), ...query].join('?').replace(/^\/+/, '')
  return text && `${text}${text.includes('?') ? '&' : '?'}from=h5`
}
