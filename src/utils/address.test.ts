/*
 * Checks that query values are encoded when added to an address, and decoded without failing.
 */
import { expect, it } from 'vitest'
import { addQuery, decodeQueryValues } from './address'

it.each([
  ['pages/a', { a: 0, b: false, c: '', d: null, e: undefined }, 'pages/a?a=0&b=false&c='],
  ['pages/a?x=1', { 名: 'a b&c=1' }, 'pages/a?x=1&%E5%90%8D=a%20b%26c%3D1'],
  ['pages/a', { a: null }, 'pages/a'],
])('adds to %s the values of %o', (address, query, expected) => expect(addQuery(address, query)).toBe(expected))

// '50%' is malformed encoding and stays as it is; 5 becomes text, while null is kept.
it('decodes what can be decoded', () => {
  expect(decodeQueryValues({ a: '%E7%85%A4%26', b: '50%', c: null, d: 5 })).toEqual({ a: '煤&', b: '50%', c: null, d: '5' })
})
