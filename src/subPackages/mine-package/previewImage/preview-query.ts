import { decodeText } from '@/utils/address'

/** A longer value names a picture by its address, a shorter one by its place. */
const longestPlace = 10

export function readPreviewQuery(query: { imgs?: string; current?: string }): { imgs: string[]; current: number } {
  const imgs = readTexts(query.imgs)
  const wanted = query.current ?? ''
  const place = wanted.length > longestPlace ? imgs.lastIndexOf(wanted) : Number(wanted)
  return { imgs, current: imgs[place] === undefined ? 0 : place }
}

/** Some callers encode the list twice. */
function readTexts(text = ''): string[] {
  for (const candidate of [text, decodeText(text)]) {
    try {
      const value: unknown = JSON.parse(candidate)
      return Array.isArray(value) ? value.filter(entry => typeof entry === 'string') : []
    }
    catch {}
  }
  return []
}
