import { expect, it } from 'vitest'
import { resolveSearchPlaceholders } from './search-placeholders'
import { defaultSearchPlaceholder, guessKeywords } from './search-words'

const long = '神'.repeat(40)

it.each([
  ['a history with blanks and repetitions', { rawHistory: [' ', '', '二五籽', '二五籽 ', 5] }, ['二五籽'], 'history', false],
  ['long entries that begin alike', { rawHistory: [long, `${long.slice(0, 30)}木`, '中块'] }, [long.slice(0, 30), '中块'], 'history', true],
  ['an emoji at the end of what is shown', { rawHistory: [`${long.slice(0, 29)}🙏谢谢`, '中块🙏'.slice(0, 3)] }, [long.slice(0, 29), '中块'], 'history', true],
  ['no history', { rawHistory: [] }, [...guessKeywords], 'guess', true],
  ['a damaged history', { rawHistory: { length: 2 } }, [...guessKeywords], 'guess', true],
  ['no words at all', { guessList: [' '], defaultPlaceholder: ' 搜索 ' }, ['搜索'], 'fallback', false],
  ['not even a text of its own', { guessList: [], defaultPlaceholder: ' ' }, [defaultSearchPlaceholder], 'fallback', false],
])('%s', (_, given, list, source, shouldAnimate) =>
  expect(resolveSearchPlaceholders(given)).toEqual({ list, source, shouldAnimate }))
