import { ref, shallowRef } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import type { CoalSourceWord, CountedArea } from '@/api/records/coal-sources'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import { createRequestSequence } from '@/utils/request-guards'
import type { Choices, FilterKey } from './filters'
import { sourceFilters } from './filters'

/** What mines or yards can be filtered by: the values on offer, those that are ticked, and those that the list obeys. */
export function useSourceFilters() {
  const values = ref<Partial<Record<FilterKey, string[]>>>({})
  const areas = shallowRef<CountedArea[]>([])
  const ticked = ref<Choices>({})
  const applied = ref<Choices>({})

  const { showLoading, hideLoading } = useDelayedLoading()
  const newest = createRequestSequence()

  /** Reads what the filters of a kind offer. What fails is told by the call itself, and its filter stays empty. */
  async function load(kind: CoalSourceWord, keys = sourceFilters.filter(({ kinds }) => kinds.includes(kind)).map(({ key }) => key)) {
    const number = newest.next()
    showLoading()
    await Promise.allSettled(sourceFilters.filter(({ key }) => keys.includes(key)).map(async ({ key, dictionary }) => {
      if (dictionary) {
        const { ok, data } = await coalSourceApi.getOneTradeDictionary({ dictionary_code: dictionary })
        if (ok && data?.[0])
          values.value[key] = (data[0].nodes ?? []).map(node => node.dictionary_name)
        return
      }
      const { ok, data } = await (kind === '煤矿' ? coalSourceApi.platformCoalMineNumber() : coalSourceApi.platformCoalFactoryNumber())
      if (ok && data?.[0] && newest.current(number))
        areas.value = data[0].nodes ?? []
    }))
    if (newest.current(number))
      hideLoading()
  }

  function toggle(key: FilterKey, name: string) {
    const names = ticked.value[key] ?? []
    ticked.value[key] = names.includes(name) ? names.filter(one => one !== name) : [...names, name]
  }

  return {
    values,
    areas,
    ticked,
    applied,
    load,
    toggle,
    apply: () => void (applied.value = { ...ticked.value }),
    /** One filter, or all. */
    clear(key?: FilterKey) {
      for (const choices of [ticked, applied])
        choices.value = key ? { ...choices.value, [key]: [] } : {}
    },
  }
}
