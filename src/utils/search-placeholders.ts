import { defaultSearchPlaceholder, guessKeywords } from './search-words'
import { dedupeKeywords } from './text'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The user's searches and questions to the assistant, newest first. */
    sousuo: string[]
  }
}

export interface SearchPlaceholders {
  list: string[]
  source: 'history' | 'guess' | 'fallback'
  /** True if there is more than one hint to rotate through. */
  shouldAnimate: boolean
}

/** The hints of a search bar: the user's own searches or, if there are none, popular search words or a general hint. */
export function resolveSearchPlaceholders({ rawHistory, guessList = guessKeywords, defaultPlaceholder, maxLength = 30 }: {
  rawHistory?: unknown
  guessList?: unknown
  defaultPlaceholder?: unknown
  maxLength?: number
}): SearchPlaceholders {
  for (const [source, words] of [['history', rawHistory], ['guess', guessList]] as const) {
    const list = Array.isArray(words) ? dedupeKeywords(words, maxLength) : []
    if (list.length)
      return { list, source, shouldAnimate: list.length > 1 }
  }
  const [text = defaultSearchPlaceholder] = dedupeKeywords([defaultPlaceholder])
  return { list: [text], source: 'fallback', shouldAnimate: false }
}
