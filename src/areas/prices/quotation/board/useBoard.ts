import { ref } from 'vue'
import { quotationApi } from '@/api/quotation'
import type { DeliveredQuote } from '@/api/records/quotations'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { useFilterPanel } from '@/components/filter-panel/useFilterPanel'
import { useQuoteFollow } from '@/composables/useQuoteFollow'
import { userId } from '@/composables/useUser'
import { usePaywall } from '@/composables/useVipInfo'
import { emit, readJsonQuery, usePage, whenOutdated } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'
import type { Board, SortChoice } from './boards'
import type { BoardPreset } from './query'
import { boardQuery, presetHeat, presetLists, reportedText } from './query'
import { useDeliveryAddress } from './useDeliveryAddress'

declare module '@/platform/events' {
  interface AppEvents {
    /** The sheet with all options of a filter has opened (false) or closed (true). */
    showmore: boolean
  }
}

/** How many products users without a membership see on a price board. */
export const rowsWithoutMembership = 5

/**
 * The products of a price board, filtered, sorted and with the freight to the user's address.
 * With `startsOpen` false, the products are shown only once the user filters or searches, or if a link presets filters.
 */
export function useBoard(board: Board, { startsOpen = true } = {}) {
  const { query } = usePage<'queryKey'>()
  const preset = readJsonQuery<BoardPreset>(query.queryKey)

  const showsProducts = ref(startsOpen || Boolean(preset))
  const name = ref<string>()
  const sort = ref<SortChoice>('煤价最低')

  function ask() {
    if (showsProducts.value)
      void list.reload({ changed: true })
  }

  function showProducts() {
    showsProducts.value = true
    ask()
  }

  const isNoMember = usePaywall(ask)
  const delivery = useDeliveryAddress(ask)

  /** The ranges last reported to the analytics, or preset. Only what the user has changed since is reported. */
  let typed: Partial<Record<string, { min: string; max: string }>> = {}
  const filter = useFilterPanel(board, preset && presetLists(preset), {
    changed: showProducts,
    tapped: list => board.records.filter?.(list.name, reportedText(list, filter.choices)),
    typed: ({ name }) => {
      const range = { ...filter.choices.ranges[name] }
      for (const end of ['min', 'max'] as const) {
        if (range[end] !== (typed[name]?.[end] ?? ''))
          board.records.filter?.(end, range[end])
      }
      typed[name] = range
    },
    sheetTapped: isOpen => emit('showmore', !isOpen),
  })
  const heat = preset && presetHeat(preset)
  if (heat)
    Object.assign(filter.choices.ranges.calorific, typed.calorific = heat)

  const list = usePagingList<DeliveredQuote>(async (page, size) => {
    const criteria = { choices: filter.choices, name: name.value, endAdress: delivery.endAdress.value, sort: sort.value }
    const question = boardQuery(board, criteria, userId(), page, size)
    board.records.query?.(question)
    const { targetList = [] } = unwrapOkData(await quotationApi.getlumpLists(question))
    return await isNoMember() ? targetList.slice(0, rowsWithoutMembership) : targetList
  }, { start: showsProducts.value ? 'shown' : 'manual' })
  if (!showsProducts.value)
    whenOutdated(() => void (showsProducts.value && list.refresh()))

  const follow = useQuoteFollow(() => board.type, () => list.rows)

  return {
    list,
    showsProducts,
    name,
    sort,
    filter,
    delivery,
    follow,
    search(text: string) {
      name.value = text
      showProducts()
    },
    sortBy(choice: SortChoice) {
      sort.value = choice
      board.records.sort?.(choice)
      showProducts()
    },
    /** Resets the search and the filters, but not the sorting. */
    reset() {
      name.value = ''
      filter.clearAll()
      typed = {}
      showsProducts.value = startsOpen
      ask()
    },
  }
}
