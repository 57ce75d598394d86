// ---- Queries may contain anything, so only values known to be harmless are recorded

const allowedNames = new Set([
  ...['id', 'activityId', 'goods_id', 'product_id', 'supplier_id', 'seller_id', 'mine_factory_id', 'producer_id', 'sharer_id', 'cid', 'plan_id', 'contract_num', 'buyer_org_id', 'seller_org_id', 'mineFactoryId', 'orderId', 'sale_order_num', 'search_session_id', 'source_result_id'],
  ...['type', 'coaltype', 'coalType', 'coal_type', 'blockType', 'mineFactoryType', 'product_type', 'order_type', 'commerce_type', 'quotationType', 'pageType', 'grade', 'goods_type', 'block_type', 'category', 'search'],
  ...['tab', 'tabCurrent', 'tabIndex', 'current', 'currentTab', 'mode', 'viewMode', 'edit', 'after_sale', 'buy_order_status', 'choose', 'eventName', 'retryAfter'],
  ...['from', 'goto', 'pageFrom', 'sourcePage', 'searchSource', 'sourceApplication', 'purchaseChannel', 'platform', 'barTitle'],
])

/** A page's query for an analytics event: all names, but only the allowed values. */
export function redactQuery(route: string, query: Readonly<Partial<Record<string, string>>>): Record<string, string> {
  // The id of a scanned gift card is its code: anybody who reads it can redeem the card.
  const isAllowed = (name: string) => allowedNames.has(name) && !route.includes('/scan/')
  return Object.fromEntries(Object.entries(query).map(([name, value = '']) => [name, isAllowed(name) ? value : '']))
}

// ---- Everything else that pages record, without tokens, codes and personal data, which are found by name or by format

const secretNames = /token|passw|pwd|secret|authorization|cookie|openid|captcha|(?:sms|verif\w*|vcode|login|pay)code|id(?:entity)?card|idno\b|identity(?:no|num)/
const personNames = /plate|driver|contact|linkman|receiver|consignee/
const phoneNames = /phone|mobile|telephone/

// Old iPhones don't support lookbehind, so the character before a number is matched too, and put back.
const phoneNumber = /(^|[^\da-f])(?:\+?86[- ]?)?1[3-9]\d(?:[- ]?\d{4}){2}(?![\da-f])/gi
const identityNumber = /(^|[^\da-f])[1-9]\d{5}(?:19|20)\d{2}(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3}[\dx](?![\da-f])/gi
const plate = /[京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼][A-Z][A-Z\d]{5,6}(?![A-Z\d])/g
const queryPair = /(^|[?&#])([^?&#=\s]+)=([^&#\s]*)/g
const quotedPair = /"(\w+)"\s*:\s*"([^"\\]*)"/g

/** Removes secrets, also from nested records, JSON texts and addresses with queries. */
export function withoutSecrets(value: unknown): unknown {
  if (Array.isArray(value))
    return value.map(withoutSecrets)
  if (typeof value === 'object' && value !== null)
    return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, isSecret(name, part) ? '' : withoutSecrets(part)]))
  if (typeof value === 'string')
    return cleanText(value)
  // A phone or identity number may also be stored as a number.
  return typeof value === 'number' && cleanText(String(value)) === '' ? '' : value
}

function isSecret(name: string, value: unknown): boolean {
  const plainName = name.replace(/[_-]/g, '').toLowerCase()
  // A text may be a code that the user has typed; a number is an error code.
  if (plainName === 'code')
    return typeof value === 'string'
  // A masked number such as 138****0003 may stay.
  if (phoneNames.test(plainName))
    return /(?:\d\D?){7}/.test(String(value))
  return secretNames.test(plainName) || personNames.test(plainName.replaceAll('template', ''))
}

function cleanText(text: string): string {
  if (/^\s*[[{]/.test(text)) {
    try {
      return JSON.stringify(withoutSecrets(JSON.parse(text)))
    }
    catch {}
  }
  return text
    .replace(queryPair, (_, before: string, name: string, value: string) => `${before}${name}=${allowedNames.has(name) ? cleanEncoded(value) : ''}`)
    .replace(quotedPair, (pair, name: string, value: string) => isSecret(name, value) ? `"${name}":""` : pair)
    .replace(identityNumber, '$1')
    .replace(phoneNumber, '$1')
    .replace(plate, '')
}

/** A value of a query, which may hold an address or a JSON text of its own. */
function cleanEncoded(value: string): string {
  try {
    const decoded = decodeURIComponent(value)
    const clean = cleanText(decoded)
    return clean === decoded ? value : encodeURIComponent(clean)
  }
  catch {
    return cleanText(value)
  }
}
