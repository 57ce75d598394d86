import { expect, it } from 'vitest'
import { countText, setReaction } from './article'

it.each([[undefined, '0'], ['', '0'], ['9999', '9999'], [10_000, '1万+'], [14_999, '1万+'], [15_000, '2万+'], ['123456', '12万+']])('writes the count %s as %s', (count, text) => {
  expect(countText(count)).toBe(text)
})

it('updates the count, even if it is missing or a string', () => {
  const article = { id: 1, analyst_id: 1, analyst_name: '', release_time: '', give_num: '7', give_thumbs_id: 3 }
  setReaction(article, 'collect', '123')
  setReaction(article, 'like', '')
  expect(article).toMatchObject({ give_id: '123', collect_num: 1, give_thumbs_id: '', give_num: 6 })
})
