import { describe, expect, it } from 'vitest'
import { addQuery, readAddress, readJsonList, readJsonQuery } from './address'

describe('a page address', () => {
  it.each([
    ['/pages/mine/mine', 'pages/mine/mine', {}],
    ['pages/mine/mine?', 'pages/mine/mine', {}],
    ['a/b?name=%E7%85%A4%26%E7%9F%B8%E7%9F%B3&id=1', 'a/b', { name: '煤&矸石', id: '1' }],
    ['a/b?src=https://x.example/?p=1', 'a/b', { src: 'https://x.example/?p=1' }],
    ['a/b?sum=1+1&rate=100%&twice=%2525', 'a/b', { sum: '1+1', rate: '100%', twice: '%25' }],
    ['a/b?title=%E2%80%AE%E7%85%A4%E7%9F%BF', 'a/b', { title: '煤矿' }],
    ['a/b?&=x&flag&empty=', 'a/b', { flag: '', empty: '' }],
  ])('%s', (address, route, query) => expect(readAddress(address)).toEqual({ route, query }))

  it.each([
    ['pages/a', { a: 0, b: false, c: '', d: null, e: undefined }, 'pages/a?a=0&b=false&c='],
    ['pages/a?x=1', { 名: 'a b&c=1' }, 'pages/a?x=1&%E5%90%8D=a%20b%26c%3D1'],
    ['pages/a', { place: { lat: 1 } }, 'pages/a?place=%7B%22lat%22%3A1%7D'],
    ['pages/a', { a: null }, 'pages/a'],
  ])('%s takes %o', (address, query, expected) => expect(addQuery(address, query)).toBe(expected))
})

describe('json in a query value', () => {
  it('is read, also when it is still encoded', () => {
    expect(readJsonQuery('{"ash":"5%"}')).toEqual({ ash: '5%' })
    expect(readJsonQuery(encodeURIComponent('{"ash":"5%"}'))).toEqual({ ash: '5%' })
    expect(readJsonList('[{"id":1},null,"x",[2]]')).toEqual([{ id: 1 }])
  })

  it.each([undefined, '', '{broken', 'null', '"text"', '7', '[1]'])('gives nothing for %s', text =>
    expect([readJsonQuery(text), readJsonList(text)]).toEqual([undefined, []]))
})
