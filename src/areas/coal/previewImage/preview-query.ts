import { readJson } from '@/platform/address'

/** A longer value names a picture by its address, a shorter one by its place. */
const longestPlace = 10

export function readPreviewQuery(query: { imgs?: string; current?: string }): { imgs: string[]; current: number } {
  const imgs = readTexts(query.imgs)
  const wanted = query.current ?? ''
  const place = wanted.length > longestPlace ? imgs.lastIndexOf(wanted) : Number(wanted)
  return { imgs, current: imgs[place] === undefined ? 0 : place }
}

function readTexts(text?: string): string[] {
  const value = readJson(text)
  return Array.isArray(value) ? value.filter(entry => typeof entry === 'string') : []
}
