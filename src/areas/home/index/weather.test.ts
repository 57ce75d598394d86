import { expect, it } from 'vitest'
import { dayLabel, safeBackground } from './weather'

it('names the days', () =>
  expect([6, 7, 1, 2].map((week, index) => dayLabel({ week }, index))).toEqual(['今天', '明天', '周一', '周二']))

it.each([
  ['linear-gradient(135deg, #4a9df8, rgba(1, 2, 3, .5) 40%)', 'linear-gradient(135deg, #4a9df8, rgba(1, 2, 3, .5) 40%)'],
  ['url(https://media.example/a.png)', 'url("https://media.example/a.png")'],
  ['https://media.example/a.png', 'url("https://media.example/a.png")'],
  ['url("javascript:alert(1)")', undefined],
  ['linear-gradient(red, blue), url(https://spy.example/?x)', undefined],
  ['linear-gradient(url(//spy.example))', undefined],
  ['red; position: fixed', undefined],
  [undefined, undefined],
])('accepts only safe backgrounds: %s', (value, style) => expect(safeBackground(value)).toBe(style))
