import { expect, it } from 'vitest'
import { readPreviewQuery } from './preview-query'

const [a, b, c] = ['https://media.example/a.jpg', 'https://media.example/100%25.jpg', 'https://media.example/c.jpg']
const imgs = JSON.stringify([a, b, c])

it.each([
  ['an index', { imgs, current: '1' }, 1],
  ['a URL', { imgs, current: c }, 2],
  ['the last of equal URLs', { imgs: JSON.stringify([a, b, a]), current: a }, 2],
  ['nothing', { imgs }, 0],
  ['an unknown URL', { imgs, current: 'https://media.example/x.jpg' }, 0],
  ['an index beyond the end', { imgs, current: '3' }, 0],
  ['a fraction', { imgs, current: '0.5' }, 0],
  ['words', { imgs, current: 'first' }, 0],
])('begins with %s', (_, query, index) => expect(readPreviewQuery(query).current).toBe(index))

it.each([
  [imgs, [a, b, c]],
  [encodeURIComponent(imgs), [a, b, c]],
  [JSON.stringify([a, 5, null, { a }]), [a]],
  ['{"length":2}', []],
  ['[broken', []],
  [undefined, []],
])('reads the pictures of %s', (text, pictures) => expect(readPreviewQuery({ imgs: text }).imgs).toEqual(pictures))
