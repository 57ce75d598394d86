import { computed, ref, watch } from 'vue'
import type { Ref } from 'vue'
import type { PageAnswer, PagingList } from '@/blocks/lists/usePagingList'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { useLatest } from '@/composables/useLatest'
import type { AppEvents } from '@/platform'
import { whenEvent } from '@/platform'

/** What the user sees the rows of. */
interface StatusChoice<Tab extends string> {
  tab: Tab
  /** The words that were searched, as they were typed. */
  text: string
}

/** What one page of them is asked for with. */
export interface StatusQuery<Tab extends string> extends StatusChoice<Tab> {
  page: number
  size: number
}

interface Settings<Row, Tab extends string> {
  tabs: readonly Tab[]
  load: (query: StatusQuery<Tab>) => Promise<PageAnswer<Row>>
  /** How much waits under each tab; asked whenever the rows were read anew. Without an answer the counts stay. */
  count?: (text: string) => Promise<{ [name in Tab]?: number } | undefined>
  /** Another page raises it once something has changed. */
  refreshOn?: keyof AppEvents
  /** Words that the page was opened for. */
  text?: string
  /** The tab that the page was opened for. */
  tab?: Tab
  size?: number
}

export interface StatusList<Row, Tab extends string> {
  readonly tabs: readonly Tab[]
  readonly tab: Readonly<Ref<Tab>>
  /** What stands in the search field, searched or not. */
  readonly text: Ref<string>
  readonly counts: Readonly<Ref<{ [name in Tab]?: number }>>
  readonly list: PagingList<Row>
  choose: (tab: Tab) => void
  search: () => void
}

/** The records of one kind by their status, found by words. `<StatusList>` shows it. */
export function useStatusList<Row, const Tab extends string>({ tabs, load, count, refreshOn, text: first = '', tab: opened, size }: Settings<Row, Tab>): StatusList<Row, Tab> {
  const tab = ref(opened ?? tabs[0]!) as Ref<Tab>
  const text = ref(first)
  /** Further pages and quiet readings belong to the words that the first page was found by. */
  let searched = first
  /** They hold for all pages and tabs, so the user may have scrolled on when they come. */
  const counts = useLatest<{ [name in Tab]?: number }>()

  const list = usePagingList<Row>((page, size) => load({ page, size, tab: tab.value, text: searched }), { size })
  if (count)
    watch(() => list.state, state => ['more', 'ended'].includes(state) && list.step !== 'next' && void counts.load(() => count(searched)).catch(() => {}))

  if (refreshOn)
    whenEvent(refreshOn, () => void list.refresh())

  function find(clear: boolean) {
    searched = text.value
    void list.reload({ clear, changed: true, toTop: true })
  }

  return {
    tabs,
    tab,
    text,
    counts: computed(() => counts.value.value ?? {}),
    list,
    /** What stands under one tab is never seen under another. */
    choose(chosen) {
      const isOther = chosen !== tab.value
      tab.value = chosen
      find(isOther)
    },
    search: () => find(false),
  }
}
