import { computed, reactive, ref, shallowRef } from 'vue'
import { dictionaryApi } from '@/api/dictionary'
import type { FilterEntry } from '@/api/types'
import { sensorsClick } from '@/hooks/sensorsClick'
import { debounce } from '@/utils/debounce'
import type { Option } from './choices'
import { chooseOnly, chosenTexts, filterList, noChoices, tapOption } from './choices'
import type { FilterPanel, OptionList, OptionSection, Preset } from './sections'
import type { SortButton } from './sorting'
import { nextSort } from './sorting'

/** The state of one panel and what its taps do. `changed` gets every filter that holds now. */
export function useGoodFilter(panel: FilterPanel, preset: Preset | undefined, { changed, sheetTapped }: {
  changed(filters: FilterEntry[]): void
  sheetTapped(isOpen: boolean): void
}) {
  const choices = reactive(noChoices())
  const allSections = [...panel.sections, ...panel.moreSections]
  const allLists = allSections.flatMap(section => section.kind === 'range' ? [] : section.lists)

  const announce = () => changed(filterList(panel, choices))

  function record(properties: object) {
    if (panel.clickEvent)
      sensorsClick(panel.clickEvent, properties)
  }

  // ---- Options

  const isReading = ref(true)

  async function readOptions(code: string) {
    const { ok, data } = await dictionaryApi.getOneTradeDictionary({ dictionary_code: code })
    const nodes = ok ? data?.[0]?.nodes ?? [] : []
    for (const { name, child, prefix = '' } of allLists.filter(({ dictionary }) => dictionary === code)) {
      const entries = child === undefined ? nodes : nodes[child]?.nodes ?? []
      choices.lists[name] = entries.map(({ dictionary_name }) => ({ text: dictionary_name.replace(prefix, ''), checked: false }))
    }
  }

  async function start() {
    const codes = new Set(allLists.map(({ dictionary }) => dictionary))
    const readings = await Promise.allSettled([...codes].map(readOptions))
    isReading.value = false
    if (!preset)
      return
    if (readings.every(({ status }) => status === 'fulfilled')) {
      showsMore.value = true
      allLists.forEach(({ name }) => chooseOnly(choices.lists[name], preset[name]))
    }
    announce() // in any case: the goods wait for it
  }

  // ---- What is on show

  const showsMore = ref(false)
  /** All options of one list. It takes the place of what stands below its section. */
  const sheet = shallowRef<{ section: OptionSection; list: OptionList }>()
  /** The region that was looked at last. */
  const region = shallowRef<OptionList>()

  const shownSections = computed(() => {
    const sections = [...panel.sections, ...showsMore.value ? panel.moreSections : []]
      .filter(section => section.kind !== 'choice' || isReading.value || choices.lists[section.lists[0].name].length)
    return sheet.value ? sections.slice(0, sections.indexOf(sheet.value.section) + 1) : sections
  })

  function showSheet(next?: typeof sheet.value) {
    sheet.value = next
    sheetTapped(Boolean(next))
  }

  function toggleSheet(section: OptionSection, list: OptionList) {
    region.value = section.kind === 'areas' ? list : undefined
    showSheet(sheet.value?.list === list ? undefined : { section, list })
  }

  const chosenText = ({ name, nothingChosen = '' }: OptionList) => chosenTexts(choices.lists[name]).join(',') || nothingChosen

  // ---- Choosing

  function tapSort(button: SortButton) {
    choices.sort = nextSort(button, choices.sort)
    record({ sort_name: button.text + (button.turns.length ? choices.sort.turn?.sortValue ?? 'wu' : '') })
    announce()
  }

  function tap(section: OptionSection, list: OptionList, option: Option) {
    tapOption(choices.lists[list.name], option, section.isSingle)
    record(list.clickProperty ? { [list.clickProperty]: chosenText(list) } : { key_name: list.name, item_name: chosenText(list) })
    announce()
  }

  const whenTyped = debounce(() => {
    const ranges = allSections.filter(section => section.kind === 'range').map(({ name }) => [name, choices.ranges[name]] as const)
    record(Object.fromEntries(ranges.flatMap(([name, { min, max }]) => [[`min_${name}`, min], [`max_${name}`, max]])))
    announce()
  }, 500)

  function clear(list: OptionList) {
    chooseOnly(choices.lists[list.name])
    region.value = undefined
    showSheet()
    announce()
  }

  function clearAll() {
    choices.sort = undefined
    choices.ranges = noChoices().ranges
    Object.values(choices.lists).forEach(options => chooseOnly(options))
    region.value = undefined
    announce()
  }

  void start()

  return { choices, shownSections, showsMore, sheet, region, chosenText, toggleSheet, closeSheet: () => showSheet(), tapSort, tap, whenTyped, clear, clearAll }
}
