/*
 * Checks that unfinished marks vanish too, while a hyphen or asterisk inside a text stays.
 */
import { expect, it } from 'vitest'
import { plainText } from './messages'

it.each([
  ['为您找到：\n\n- **四九块**，615元/吨\n- **六零', '为您找到：\n\n• 四九块，615元/吨\n• 六零'],
  ['- **四九块*', '• 四九块'],
  ['## 价格\n#', '价格\n'],
  ['水洗-筛选 5*8', '水洗-筛选 5*8'],
])('hides the Markdown marks while an answer is written: %j', (markdown, text) => expect(plainText(markdown)).toBe(text))
