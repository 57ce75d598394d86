import { expect, it } from 'vitest'
import type { Post } from '@/api/records/community'
import { cutTitle, labelTag, postCountText } from './post'

it.each([[undefined, '0'], [0, '0'], [10_000, '10000'], [10_001, '1.0w'], ['12345', '1.2w']])('writes the count %s as %s', (count, text) => {
  expect(postCountText(count)).toBe(text)
})

it('shortens titles with more than 30 characters', () => {
  const title = '煤'.repeat(30)
  expect([cutTitle(title), cutTitle(`${title}炭`), cutTitle(`${title}炭`, 33)]).toEqual([title, `${'煤'.repeat(29)}...`, `${title}炭...`])
})

it.each([
  ['供煤', '最新发布', true, 'offered'],
  ['供煤', '供煤', false, undefined],
  ['求煤', '供煤', false, 'wanted'],
  ['找车', '最新发布', true, 'other'],
  ['找车', '找车', false, undefined],
])('a post labelled %s in the list "%s" (others: %s) has the tag %s', (article_type, list, showsOthers, tone) => {
  expect(labelTag({ article_type } as Post, list, showsOthers)?.tone).toBe(tone)
})
