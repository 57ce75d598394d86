import { readStored, writeStored } from '@/platform/storage'
import { dedupeKeywords } from '../text'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The names of goods that the user has saved for further loads, latest first. */
    freight_source_goods_name_tags: string[]
  }
}

export const maxGoodsNames = 10

/** Earlier versions of the app stored the list as JSON text. */
export function readGoodsNames(): string[] {
  const stored: unknown = readStored('freight_source_goods_name_tags')
  const list: unknown = typeof stored === 'string' ? parseList(stored) : stored
  return Array.isArray(list) ? dedupeKeywords(list).slice(0, maxGoodsNames) : []
}

function parseList(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return undefined
  }
}

export const keepGoodsNames = (names: string[]): boolean => writeStored('freight_source_goods_name_tags', names)

/** Adds a name at the beginning. If there are more than `most`, the oldest is dropped. */
export const withName = (names: readonly string[], name: string, most: number): string[] =>
  [name, ...names.filter(one => one !== name)].slice(0, most)
