import { computed, ref, watch } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import { useRecord } from '@/blocks/records/useRecord'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import { removeWhitespace } from '@/utils/text'
import { sourceName } from './source-name'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has left the search results by the back arrow. `content` is the new text of the search box. */
    search_coal_back: { content: string }
  }
}

/** Suggests names that match the typed text. `kind` is the kind of source; only mines and yards have suggestions. */
export function useSuggestions(kind: () => string = () => '煤矿', text = '') {
  const words = ref(text)
  const isOpen = ref(false)
  watch(words, typed => isOpen.value = ['煤矿', '煤厂'].includes(kind()) && Boolean(removeWhitespace(typed)), { flush: 'sync' })

  const ask = (short_name: string) => kind() === '煤厂'
    ? coalSourceApi.getCoalFactoryByName({ short_name, show_coal: true, is_park_area: 1, coal_factory_type: '煤厂' })
    : coalSourceApi.getCoalMineByName({ short_name, show_coal: true })
  const found = useRecord(async () => isOpen.value ? ask(words.value) : [], { watch: [words, isOpen], keepPrevious: true, refresh: false })

  const { showLoading, hideLoading } = useDelayedLoading('加载中...')
  watch(() => isOpen.value && found.isFetching, isFetching => isFetching ? showLoading() : hideLoading())

  return {
    words,
    isOpen,
    names: computed(() => found.value?.map(sourceName) ?? []),
    /** Closes the suggestions, and can set another text without opening them again. */
    close(text = words.value) {
      words.value = text
      isOpen.value = false
    },
  }
}
