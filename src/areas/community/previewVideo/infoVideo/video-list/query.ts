import { keywordFilter, newestFirst } from '@/api/query'
import type { PageQuery } from '@/api/types'

/**
 * Recommended videos can be searched; without a tag, the back end's own order comes first. Liked videos can only be filtered by
 * tag.
 */
export function listQuery(nav: '喜欢' | '推荐', tag: string, searched: string, page: number, size: number): PageQuery {
  const isAll = tag === '全部'
  if (nav === '喜欢')
    return { page, size, param: isAll ? [] : [{ field: 'label', value: tag }], sort: newestFirst }
  return {
    page,
    size,
    param: [
      ...isAll ? [] : [{ field: 'label', value: tag, operation: '%' as const }],
      ...keywordFilter(searched, ['title', 'search_hot_word']),
    ],
    sort: isAll ? [{ field: 'sort_field', order: 'DESC' }, ...newestFirst] : newestFirst,
  }
}

/** Converts a position in the list to a page and an index on that page: the 11th video is the first one on page 2. */
export const playerPosition = (position: number, size: number) => ({ page: Math.floor(position / size) + 1, size, index: position % size })
