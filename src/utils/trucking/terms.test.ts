import { expect, it } from 'vitest'
import { choiceOfLoss, choiceOfQueue } from './terms'

const losses = ['0', '100', '其他']
const queues = ['秒装秒卸', '一天', '其他']

it('finds the choice that stands for a value', () => {
  expect(['0', '100公斤', '35', '', '面议'].map(value => choiceOfLoss(losses, value))).toEqual(['0', '100', '其他', undefined, undefined])
  expect(choiceOfLoss(['0', '自定义'], '35', '自定义')).toBe('自定义')
  expect(['一天', '三天', '', '其他'].map(value => choiceOfQueue(queues, value))).toEqual(['一天', '其他', undefined, '其他'])
})
