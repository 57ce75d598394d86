import { expect, it } from 'vitest'
import { hasAnyGroupMessages, hasCollapsedMessages, messageGroupSummary, visibleGroupMessages } from './messages'

it('collapses what was read', () => {
  const message = (id: number, unread = false) => ({ id, unread })
  const group = { list: [message(1), message(2), message(3), message(4, true)], total: 4, unread: 1 }
  expect(visibleGroupMessages(group, false).map(({ id }) => id)).toEqual([4, 1, 2])
  expect([hasCollapsedMessages(group), messageGroupSummary(group)]).toEqual([true, '共 4 条 · 1 条未读'])
  expect([visibleGroupMessages({ total: 3, unread: 0 }, false), hasCollapsedMessages({ total: 3, unread: 0 })]).toEqual([[], false])
  expect([hasAnyGroupMessages({ groups: [{ list: [] }, group] }), hasAnyGroupMessages({})]).toEqual([true, false])
})
