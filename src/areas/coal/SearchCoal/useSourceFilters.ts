import { ref, shallowRef } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import type { CoalSourceWord, CountedArea } from '@/api/records/coal-sources'
import { useDelayedLoading } from '@/composables/useDelayedLoading'
import { unwrapOkList } from '@/utils/request-guards'
import type { Choices, FilterKey, SourceFilter } from './filters'
import { sourceFilters } from './filters'

/** The filters for mines or yards: the available values, the ticked ones, and those that are applied to the list. */
export function useSourceFilters() {
  const values = ref<Partial<Record<FilterKey, string[]>>>({})
  const areas = shallowRef<CountedArea[]>([])
  /** The filters whose values failed to load. */
  const failed = ref<FilterKey[]>([])
  const ticked = ref<Choices>({})
  const applied = ref<Choices>({})

  const { showLoading, hideLoading } = useDelayedLoading()
  /** A response is only outdated if another kind was chosen, not if another filter was loaded meanwhile. */
  let currentKind: CoalSourceWord | undefined

  async function readValues(kind: CoalSourceWord, { key, dictionary }: SourceFilter) {
    if (dictionary) {
      const [entry] = unwrapOkList(await coalSourceApi.getOneTradeDictionary({ dictionary_code: dictionary }))
      values.value[key] = (entry?.nodes ?? []).map(node => node.dictionary_name)
      return
    }
    const [entry] = unwrapOkList(await (kind === '煤矿' ? coalSourceApi.platformCoalMineNumber() : coalSourceApi.platformCoalFactoryNumber()))
    if (kind === currentKind)
      areas.value = entry?.nodes ?? []
  }

  /** Loads the values of a kind's filters. */
  async function load(kind: CoalSourceWord, keys = sourceFilters.filter(({ kinds }) => kinds.includes(kind)).map(({ key }) => key)) {
    currentKind = kind
    showLoading()
    failed.value = failed.value.filter(key => !keys.includes(key))
    if (keys.includes('miningArea'))
      areas.value = []
    await Promise.all(sourceFilters.filter(({ key }) => keys.includes(key)).map(filter =>
      readValues(kind, filter).catch(() => kind === currentKind && failed.value.push(filter.key))))
    if (kind === currentKind)
      hideLoading()
  }

  /** Loads the wanted filters again if they failed to load. */
  function loadFailed(kind: CoalSourceWord, wanted: readonly FilterKey[]) {
    const keys = wanted.filter(key => failed.value.includes(key))
    if (keys.length)
      void load(kind, keys)
  }

  function toggle(key: FilterKey, name: string) {
    const names = ticked.value[key] ?? []
    ticked.value[key] = names.includes(name) ? names.filter(one => one !== name) : [...names, name]
  }

  return {
    values,
    areas,
    failed,
    ticked,
    applied,
    load,
    loadFailed,
    toggle,
    apply: () => void (applied.value = { ...ticked.value }),
    /** Clears one filter, or all of them. */
    clear(key?: FilterKey) {
      for (const choices of [ticked, applied])
        choices.value = key ? { ...choices.value, [key]: [] } : {}
    },
  }
}
