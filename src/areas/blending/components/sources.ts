import type { BlendingCoalSource, Indicators, SourceKind } from '@/api/records/blending'
import type { GoodsItem } from '@/api/records/goods'
import { parseDateValue } from '@/utils/time'

/** Goods of the mall, as the blending pages read them. */
export type PlatformSource = GoodsItem & Partial<Indicators> & { name: string; icon: string; isChecked?: boolean }

interface SourceUpdate {
  sourcePage: string
  editIndex: number
  item: BlendingCoalSource
}

declare module '@/platform/events' {
  interface AppEvents {
    /** Goods were picked in the mall, perhaps none. */
    addCoalSource: PlatformSource[]
    /** What was ticked to be blended. */
    confirmCoalSource: BlendingCoalSource[]
    /** An own coal in a blending page's list was corrected. */
    updateCoalSource: SourceUpdate
    refreshCoalSourceList: void
  }
}
export const maxSources = 5

// ---- Which coal it is, and how new

/** An own coal and goods of the mall are two coals, also where their ids are the same. */
export const sourceKey = ({ inputType, id, name }: Pick<BlendingCoalSource, 'inputType' | 'id' | 'name'>): string => `${inputType ?? ''}-${id || name || ''}`

const timeOf = ({ update_time, updateTime, create_time }: BlendingCoalSource): number =>
  parseDateValue(update_time || updateTime || create_time)?.getTime() ?? 0

export const sortedNewestFirst = <Source extends BlendingCoalSource>(sources: readonly Source[]): Source[] => [...sources].sort((a, b) => timeOf(b) - timeOf(a))

/** Each coal once: a later one takes the place of an earlier one. */
export const mergeSources = <Source extends BlendingCoalSource>(...lists: (readonly Source[])[]): Source[] =>
  [...new Map(lists.flat().map(source => [sourceKey(source), source])).values()]

/** A coal of the mall or an own one, whose name may stand in either member. */
export const toSource = <Item extends object>(item: Item & { id: BlendingCoalSource['id']; name: string; coal_source_name?: string; isChecked?: boolean }, inputType: SourceKind) =>
  ({ ...item, name: item.name || item.coal_source_name || '', inputType, isChecked: Boolean(item.isChecked), uniqueKey: `${inputType}-${item.id}` })
