import { readJson } from '@/platform/address'

/** `current` is the index of a picture, or its URL if it has more characters than this. */
const longestIndex = 10

export function readPreviewQuery(query: { imgs?: string; current?: string }): { imgs: string[]; current: number } {
  const imgs = readTexts(query.imgs)
  const wanted = query.current ?? ''
  const index = wanted.length > longestIndex ? imgs.lastIndexOf(wanted) : Number(wanted)
  return { imgs, current: imgs[index] === undefined ? 0 : index }
}

function readTexts(text?: string): string[] {
  const value = readJson(text)
  return Array.isArray(value) ? value.filter(entry => typeof entry === 'string') : []
}
