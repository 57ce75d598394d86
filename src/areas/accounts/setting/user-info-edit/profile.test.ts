/*
 * Checks which names are refused and how phone numbers are grouped.
 */
import { expect, it } from 'vitest'
import { findNameProblem, groupPhone } from './profile'

it.each([['周启明2', undefined], ['a_b', '不能含有特殊字符'], ['周 启明', '不能含有特殊字符'], ['  ', '用户名不能为空']])('judges the name "%s"', (name, problem) => {
  expect(findNameProblem(name)?.message).toBe(problem)
})

it('groups only numbers of eleven digits', () => {
  // The second number has ten digits, so it merely becomes a string.
  expect([groupPhone('138 00000003'), groupPhone(1380000000)]).toEqual(['138 0000 0003', '1380000000'])
})
