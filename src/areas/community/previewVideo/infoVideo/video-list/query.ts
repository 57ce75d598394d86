import { keywordFilter, newestFirst } from '@/api/query'
import type { PageQuery } from '@/api/types'

/** The recommended videos are searched and led by the back end's own order; the liked ones are only of a kind. */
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

/** Where a player finds the video again: the 11th stands first on the second page. */
export const placeOf = (place: number, size: number) => ({ page: Math.floor(place / size) + 1, size, index: place % size })
