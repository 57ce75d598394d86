import { ref, shallowRef, watch } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import type { CoalSourceEntity } from '@/api/records/coal-sources'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import { createRequestSequence } from '@/utils/request-guards'
import { removeWhitespace } from '@/utils/text'

declare module '@/platform/events' {
  interface AppEvents {
    /** The results were left by their own arrow, with what is to stand in the search box. */
    search_coal_back: { content: string }
  }
}

/** Names that fit what the user types. `kind` says whose; of any but mines and yards none are known. */
export function useSuggestions(kind: () => string = () => '煤矿', text = '') {
  const words = ref(text)
  const isOpen = ref(false)
  const names = shallowRef<string[]>([])
  const newest = createRequestSequence()
  const { showLoading, hideLoading } = useDelayedLoading('加载中...')

  const ask = (short_name: string) => kind() === '煤厂'
    ? coalSourceApi.getCoalFactoryByName({ short_name, show_coal: true, is_park_area: 1, coal_factory_type: '煤厂' })
    : coalSourceApi.getCoalMineByName({ short_name, show_coal: true })

  watch(words, async (typed) => {
    const number = newest.next()
    isOpen.value = ['煤矿', '煤厂'].includes(kind()) && Boolean(removeWhitespace(typed))
    if (!isOpen.value)
      return hideLoading()
    showLoading()
    try {
      const { ok, data } = await ask(typed)
      if (ok && newest.current(number))
        names.value = (data ?? []).map(({ short_name }: CoalSourceEntity) => short_name ?? '')
    }
    finally {
      if (newest.current(number))
        hideLoading()
    }
  }, { flush: 'sync' })

  return {
    words,
    isOpen,
    names,
    /** Also with another text, for which no names are wanted. */
    close(text = words.value) {
      words.value = text
      newest.next()
      hideLoading()
      isOpen.value = false
    },
  }
}
