/**
 * Takes out of an event what must not leave the phone: tokens, passwords, codes, identity and phone numbers.
 * They are found by their names and by their looks, in nested records, JSON texts and addresses with queries.
 */

const secretNames = /token|passw|pwd|secret|authorization|cookie|openid|captcha|(?:sms|verif\w*|vcode|login|pay)code|id(?:entity)?card|idno\b|identity(?:no|num)/
const phoneNames = /phone|mobile|telephone/

const phoneNumber = /(?<![\da-f])(?:\+?86[- ]?)?1[3-9]\d(?:[- ]?\d{4}){2}(?![\da-f])/gi
const identityNumber = /(?<![\da-f])[1-9]\d{5}(?:19|20)\d{2}(?:0[1-9]|1[0-2])(?:0[1-9]|[12]\d|3[01])\d{3}[\dx](?![\da-f])/gi
const queryPair = /(^|[?&#])([^?&#=\s]+)=([^&#\s]*)/g
const quotedPair = /"(\w+)"\s*:\s*"([^"\\]*)"/g

export function withoutSecrets(value: unknown): unknown {
  if (Array.isArray(value))
    return value.map(withoutSecrets)
  if (typeof value === 'object' && value !== null)
    return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, isSecret(name, part) ? '' : withoutSecrets(part)]))
  if (typeof value === 'string')
    return cleanText(value)
  // A number that is a phone number goes; every other one stays a number.
  return typeof value === 'number' && cleanText(String(value)) === '' ? '' : value
}

function isSecret(name: string, value: unknown): boolean {
  const plainName = name.replace(/[_-]/g, '').toLowerCase()
  // What a user types as a code is a text; a number under this name says which error it was.
  if (plainName === 'code')
    return typeof value === 'string'
  // A masked number such as 138****0003 may stay.
  if (phoneNames.test(plainName))
    return /(?:\d\D?){7}/.test(String(value))
  return secretNames.test(plainName)
}

function cleanText(text: string): string {
  if (/^\s*[[{]/.test(text)) {
    try {
      return JSON.stringify(withoutSecrets(JSON.parse(text)))
    }
    catch {}
  }
  return text
    .replace(queryPair, (_, before: string, name: string, value: string) => `${before}${name}=${isSecret(name, value) ? '' : cleanEncoded(value)}`)
    .replace(quotedPair, (pair, name: string, value: string) => isSecret(name, value) ? `"${name}":""` : pair)
    .replace(identityNumber, '')
    .replace(phoneNumber, '')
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
