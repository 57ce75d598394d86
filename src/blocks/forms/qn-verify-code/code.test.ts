import { expect, it } from 'vitest'
import { ref } from 'vue'
import { checkCode, readCode } from './code'

it.each([
  ['123', '123'],
  ['12345', '1234'],
  ['验证码 8301，5分钟内有效', '8301'],
  [' 83 01 ', '8301'],
  ['８３０１', '8301'],
])('reads a code of 4 from %j as %j', (typed, code) => {
  expect(readCode(typed, 4)).toBe(code)
})

it('starts a new code after a refused one, or lets the user correct it', () => {
  expect(readCode('12345', 4, { refused: true })).toBe('5')
  expect(readCode('123', 4, { refused: true })).toBe('123')
  expect(readCode('5678', 4, { refused: true })).toBe('5678')
})

it('keeps letters where the keyboard has them', () => {
  expect(readCode(' a1 b2c', 4, { digits: false })).toBe('a1b2')
})

it.each([
  ['is unchanged', '1111', ['1111'], '验证码错误'],
  ['was corrected meanwhile', '8301', ['1111', '8301'], '成功'],
  ['is being corrected', '830', ['1111'], undefined],
])('reports the result for a code that %s', async (_, typed, checked, told) => {
  const code = ref('1111')
  const asked: string[] = []
  const answer = await checkCode(code, async (one) => {
    asked.push(one)
    code.value = typed
    return one === '8301' ? { ok: true, msg: '成功', data: null } : { ok: false, msg: '验证码错误', data: null }
  })
  expect([asked, answer?.msg]).toEqual([checked, told])
})
