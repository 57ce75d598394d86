import type { Ref } from 'vue'
import { ref } from 'vue'
import { coalSourceApi } from '@/api/coal-source'
import { oneOf } from '@/api/query'
import type { BlendingCoalSource, SourceKind } from '@/api/records/blending'
import { useLatest } from '@/composables/useLatest'
import { toast, whenOutdated } from '@/platform'
import { pageRows } from '@/utils/page-rows'
import { unwrapOkList } from '@/utils/request-guards'
import { toPlatformSource } from './platform-source'
import { sourceKey, toSource } from './sources'

/** The longest time in ms that a blend waits for current prices. */
const timeout = 3000

/**
 * Reads the current values of the coals: users edit their own coals, and goods change their prices. Goods that are no longer for
 * sale are missing in the result.
 */
async function readCurrent(sources: readonly BlendingCoalSource[]): Promise<Map<string, BlendingCoalSource>> {
  const idsOf = (kind: SourceKind) => sources.filter(({ inputType, id }) => inputType === kind && id).map(({ id }) => id)
  const goods = idsOf('platform')
  const [own, offered] = await Promise.all([
    idsOf('input').length ? coalSourceApi.getAiCoalSourceList().then(unwrapOkList) : [],
    goods.length
      ? pageRows(coalSourceApi.getPageSellerGoods({
          page: 1,
          size: goods.length,
          param: [{ field: 'goods_state', value: 1 }, ...oneOf('id', goods)],
          sort: [],
        }))
      : [],
  ])
  const current = [...own.map(source => toSource(source, 'input')), ...offered.map(one => toSource(toPlatformSource(one), 'platform'))]
  return new Map(current.map(source => [sourceKey(source), source]))
}

/**
 * Keeps the coals of a blend up to date, since their values may change after the user has added them. `correct` returns a coal
 * with its new values.
 */
export function useCurrentSources<Source extends BlendingCoalSource>(sources: Ref<Source[]>, correct: (old: Source, now: BlendingCoalSource) => Source, isReadOnly: () => boolean) {
  const withdrawn = ref<string[]>([])
  const { value: known, load } = useLatest<Map<string, BlendingCoalSource>>()
  let reading: Promise<void> | undefined

  async function refresh() {
    reading = read()
    await reading
  }

  async function read(): Promise<void> {
    if (isReadOnly())
      return
    const asked = sources.value.filter(({ inputType }) => inputType === 'platform')
    if (!await load(() => readCurrent(sources.value)))
      return reading // a later call has replaced this one
    const current = known.value!
    sources.value = sources.value.map((source) => {
      const now = current.get(sourceKey(source))
      return now ? correct(source, now) : source
    })
    const gone = asked.filter(source => !current.has(sourceKey(source)))
    const news = gone.filter(source => !withdrawn.value.includes(sourceKey(source)))
    if (news.length)
      toast(`${news.map(({ name }) => `“${name}”`).join('、')}已下架`, { ms: 4000 })
    withdrawn.value = gone.map(sourceKey)
  }
  whenOutdated(() => void refresh())

  /** The coals to be blended. Waits for current prices; if they take too long, the known ones are used. */
  async function readSources(): Promise<Source[]> {
    await Promise.race([reading?.catch(() => {}), new Promise(resolve => setTimeout(resolve, timeout))])
    return sources.value
  }

  return { refresh, readSources, isWithdrawn: (source: BlendingCoalSource) => withdrawn.value.includes(sourceKey(source)) }
}
