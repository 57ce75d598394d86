import { expect, it } from 'vitest'
import { readPreviewQuery } from './preview-query'

const [a, b, c] = ['https://media.example/a.jpg', 'https://media.example/100%25.jpg', 'https://media.example/c.jpg']
const imgs = JSON.stringify([a, b, c])

it.each([
  ['a place', { imgs, current: '1' }, 1],
  ['an address', { imgs, current: c }, 2],
  ['the last of equal addresses', { imgs: JSON.stringify([a, b, a]), current: a }, 2],
  ['nothing', { imgs }, 0],
  ['an unknown address', { imgs, current: 'https://media.example/x.jpg' }, 0],
  ['a place beyond the end', { imgs, current: '3' }, 0],
  ['half a place', { imgs, current: '0.5' }, 0],
  ['words', { imgs, current: 'first' }, 0],
])('begins with %s', (_, query, place) => expect(readPreviewQuery(query).current).toBe(place))

it.each([
  [imgs, [a, b, c]],
  [encodeURIComponent(imgs), [a, b, c]],
  [JSON.stringify([a, 5, null, { a }]), [a]],
  ['{"length":2}', []],
  ['[broken', []],
  [undefined, []],
])('reads the pictures of %s', (text, pictures) => expect(readPreviewQuery({ imgs: text }).imgs).toEqual(pictures))
