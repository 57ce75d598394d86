import { decodeText } from '@/utils/url'
import { tabs } from '../tabs'

const pageAddress = /^\/(?:pages|subPackages)(?:\/[\w-]+)+(?:\?.*)?$/

/** The page that a link, a push message or a poster asks for, or an empty text when it is none of the app's. */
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
 * The page address in the launch arguments of a link: without scheme and "extinfo=", and marked as coming from outside.
 * A link encoded as a whole is decoded; of one with a readable query only the path, since the page stack decodes each value.
 */
export function targetOfLink(link: string): string {
  const [path = '', ...query] = link.trim().replace(/^.*?:\/\//, '').replace(/^extinfo=/i, '').split('?')
  const text = [decodeText(path), ...query].join('?').replace(/^\/+/, '')
  return text && `${text}${text.includes('?') ? '&' : '?'}from=h5`
}
