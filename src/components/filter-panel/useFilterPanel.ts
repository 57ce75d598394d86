import { computed, reactive, ref, shallowRef } from 'vue'
import { dictionaryApi } from '@/api/dictionary'
import { toast, whenOutdated } from '@/platform'
import { debounce } from '@/utils/debounce'
import type { Option } from './choices'
import { chooseOnly, chosenTexts, noChoices, tapOption } from './choices'
import type { FilterPanel, OptionList, OptionSection, Preset, RangeSection } from './sections'

type FilterSections = Pick<FilterPanel, 'sections'> & Partial<Pick<FilterPanel, 'moreSections' | 'areasFoldMore'>>

interface PanelListeners {
  /** The choices may have changed. */
  changed(): void
  /** For analytics: the user has tapped an option in a list, or typed a range. */
  tapped?(list: OptionList): void
  typed?(section: RangeSection): void
  /** A sheet may have opened or closed. */
  sheetTapped?(isOpen: boolean): void
  /** The pause in ms after which typed values are applied. Use 0 if a change doesn't send a request yet. */
  typingPause?: number
}

/** The state of a filter panel: its sections, the choices in them and the open sheet. */
export function useFilterPanel({ sections, moreSections = [], areasFoldMore }: FilterSections, preset: Preset | undefined, { changed, tapped, typed, sheetTapped, typingPause = 500 }: PanelListeners) {
  const choices = reactive(noChoices())
  const allSections = [...sections, ...moreSections]
  const allLists = allSections.flatMap(section => section.kind === 'range' ? [] : section.lists)

  // ---- Options

  const isFetching = ref(true)
  /** The initial choices, for lists that are still loading. Discarded when the user taps an option. */
  let initial = preset
  const chosenFor = (name: OptionList['name']) => initial ? [initial[name] ?? []].flat() : chosenTexts(choices.lists[name])

  for (const { name, options = [] } of allLists)
    choices.lists[name] = options.map(text => ({ text, checked: chosenFor(name).includes(text) }))

  /** The lists whose dictionary has loaded. Before that, it isn't known to which region a restored area belongs. */
  const known = reactive(new Set<string>())

  /** The dictionaries that still have to be requested. */
  const missing = new Set(allLists.flatMap(({ dictionary }) => dictionary ?? []))
  const readMissing = () => Promise.allSettled([...missing].map(readOptions))
  whenOutdated(() => isFetching.value || void readMissing())

  async function readOptions(code: string) {
    missing.delete(code) // a second request could overwrite what the user has chosen meanwhile
    const { ok, data } = await dictionaryApi.getOneTradeDictionary({ dictionary_code: code }).catch((error) => {
      missing.add(code)
      throw error
    })
    if (!ok)
      missing.add(code)
    const nodes = ok ? data?.[0]?.nodes ?? [] : []
    for (const { name, child, title, prefix = '', allChosen = false } of allLists.filter(({ dictionary }) => dictionary === code)) {
      const group = typeof child === 'string'
        ? nodes.find(node => (node.dictionary_code || node.dictionary_param) === child || node.dictionary_name === title)
        : nodes[child!]
      const texts = (child === undefined ? nodes : group?.nodes ?? []).map(({ dictionary_name }) => dictionary_name.replace(prefix, ''))
      const chosen = chosenFor(name)
      if (texts.length)
        known.add(name)
      choices.lists[name] = texts.map(text => ({ text, checked: allChosen || chosen.includes(text) }))
    }
  }

  async function start() {
    await readMissing()
    isFetching.value = false
    if (!initial)
      return
    initial = undefined
    changed() // also if some options failed to load, because a list may wait for this call
  }

  // ---- Visible sections and sheets

  const showsMore = ref(Boolean(preset))
  /** The open sheet. It shows all options of one list. */
  const sheet = shallowRef<{ section: OptionSection; list: OptionList }>()
  /** The region to highlight. */
  const region = shallowRef<OptionList>()

  const shownSections = computed(() => [...sections, ...showsMore.value ? moreSections : []]
    .filter(section => section.kind !== 'choice' || isFetching.value || choices.lists[section.lists[0].name].length))

  function showSheet(next?: typeof sheet.value) {
    sheet.value = next
    sheetTapped?.(Boolean(next))
  }

  function toggleSheet(section: OptionSection, list: OptionList) {
    region.value = section.kind === 'areas' ? list : undefined
    if (region.value && areasFoldMore)
      showsMore.value = false
    showSheet(sheet.value?.list === list ? undefined : { section, list })
  }

  const chosenText = ({ name, placeholder = '' }: OptionList) =>
    (placeholder && !known.has(name) ? '' : chosenTexts(choices.lists[name]).join(',')) || placeholder

  // ---- Choosing

  function tap(section: OptionSection, list: OptionList, option: Option) {
    const options = choices.lists[list.name]
    if (section.atLeastOneMessage && option.checked && chosenTexts(options).length === 1)
      return toast(section.atLeastOneMessage)
    initial = undefined
    tapOption(options, option, section.isSingle)
    if (section.atLeastOneMessage)
      choices.isReset = false
    tapped?.(list)
    changed()
  }

  const whenTyped = debounce((section: RangeSection) => {
    typed?.(section)
    changed()
  }, typingPause)

  function clear(list: OptionList) {
    const hadChosen = chosenTexts(choices.lists[list.name]).length > 0
    chooseOnly(choices.lists[list.name])
    region.value = undefined
    showSheet()
    if (!hadChosen)
      return
    initial = undefined
    changed()
  }

  /** Doesn't call `changed`, because the caller may have more to reset, such as the order of the goods. */
  function clearAll() {
    whenTyped.cancel()
    initial = undefined
    choices.ranges = noChoices().ranges
    choices.isReset = true
    for (const section of allSections) {
      if (section.kind !== 'range' && !section.atLeastOneMessage)
        section.lists.forEach(({ name }) => chooseOnly(choices.lists[name]))
    }
    region.value = undefined
    if (sheet.value)
      showSheet()
  }

  void start()

  return { choices, shownSections, showsMore, sheet, region, chosenText, toggleSheet, closeSheet: () => showSheet(), tap, whenTyped, clear, clearAll }
}
