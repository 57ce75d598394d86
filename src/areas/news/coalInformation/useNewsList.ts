/*
 * Connects a paged list of articles with a search text. Each request takes its filters from the
 * current label and the delayed text, and a new text reloads the list from the top.
 */
import { watch } from 'vue'
import { consultInfoApi } from '@/api/consult-info'
import type { FilterEntry } from '@/api/types'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { delayedRef } from '@/composables/delayedRef'

/**
 * An empty title adds no filter, so all articles with the label are found.
 */
export const newsFilters = (label: string, title: string): FilterEntry[] => [
  { field: 'labels', value: label, operation: '%' },
  ...title ? [{ field: 'title', value: title, operation: '%' as const }] : [],
]

/** The articles of one kind, searched by their titles. */
export function useNewsList(label: () => string, size = 10) {
  const searched = delayedRef('')
  // The label is read anew for each request. Only the search text is watched here, so a changed
  // label takes effect with the next load.
  const list = usePagingList((page, size) => consultInfoApi.getConsultInfoHome({ page, size, sort: [], param: newsFilters(label(), searched.value) }), { size, refresh: 'hourly' })
  watch(searched, () => void list.reload({ changed: true, toTop: true }))
  return { searched, list }
}

export type NewsList = ReturnType<typeof useNewsList>
