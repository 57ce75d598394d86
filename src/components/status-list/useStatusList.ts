import { computed, ref, watch } from 'vue'
import type { Ref } from 'vue'
import type { PageAnswer, PagingList } from '@/blocks/lists/usePagingList'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { useLatest } from '@/composables/useLatest'
import type { AppEvents } from '@/platform'
import { whenEvent } from '@/platform'

/** The tab and the search text that the rows belong to. */
interface StatusChoice<Tab extends string> {
  tab: Tab
  /** The words that were searched, as they were typed. */
  text: string
}

/** The query for one page of rows. */
export interface StatusQuery<Tab extends string> extends StatusChoice<Tab> {
  page: number
  size: number
}

interface Settings<Row, Tab extends string> {
  tabs: readonly Tab[]
  load: (query: StatusQuery<Tab>) => Promise<PageAnswer<Row>>
  /** The numbers that the tabs show. Requested whenever the rows have been reloaded. Without a result, the old counts stay. */
  count?: (text: string) => Promise<{ [name in Tab]?: number } | undefined>
  /** An event after which the list is loaded again. */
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
  /** The text in the search field, even if the user hasn't searched for it yet. */
  readonly text: Ref<string>
  readonly counts: Readonly<Ref<{ [name in Tab]?: number }>>
  readonly list: PagingList<Row>
  choose: (tab: Tab) => void
  search: () => void
}

/** The state of a list of records with tabs and a search. `<StatusList>` shows it. */
export function useStatusList<Row, const Tab extends string>({ tabs, load, count, refreshOn, text: first = '', tab: opened, size }: Settings<Row, Tab>): StatusList<Row, Tab> {
  const tab = ref(opened ?? tabs[0]!) as Ref<Tab>
  const text = ref(first)
  /** The text that the first page was searched with. Further pages and background reloads have to use the same one. */
  let searched = first
  /** The counts apply to all pages and tabs, so they are still right if the user has scrolled on or changed the tab meanwhile. */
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
    /** Clears the rows when the tab changes, so that they never appear under another tab. */
    choose(chosen) {
      const isOther = chosen !== tab.value
      tab.value = chosen
      find(isOther)
    },
    search: () => find(false),
  }
}
