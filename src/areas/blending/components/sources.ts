import type { BlendingCoalSource, Indicators, SourceKind } from '@/api/records/blending'
import type { GoodsItem } from '@/api/records/goods'
import { parseDateValue } from '@/utils/time'

/** A product of the mall with the fields that the blending pages use. */
export type PlatformSource = GoodsItem & Partial<Indicators> & { name: string; icon: string; isChecked?: boolean }

interface SourceUpdate {
  sourcePage: string
  editIndex: number
  item: BlendingCoalSource
}

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has added goods from the mall. The list may be empty. */
    addCoalSource: PlatformSource[]
    /** The coals that the user has selected for the blend. */
    confirmCoalSource: BlendingCoalSource[]
    /** The user has edited one of their own coals, which is also in the list of a blending page. */
    updateCoalSource: SourceUpdate
    refreshCoalSourceList: void
  }
}
export const maxSources = 5

// ---- Identifying and sorting coals

/** One of the user's own coals and a product of the mall may have the same id, so the key also contains the kind. */
export const sourceKey = ({ inputType, id, name }: Pick<BlendingCoalSource, 'inputType' | 'id' | 'name'>): string => `${inputType ?? ''}-${id || name || ''}`

const timeOf = ({ update_time, updateTime, create_time }: BlendingCoalSource): number =>
  parseDateValue(update_time || updateTime || create_time)?.getTime() ?? 0

export const sortedNewestFirst = <Source extends BlendingCoalSource>(sources: readonly Source[]): Source[] => [...sources].sort((a, b) => timeOf(b) - timeOf(a))

/** Removes duplicates: a later entry replaces an earlier one of the same coal. */
export const mergeSources = <Source extends BlendingCoalSource>(...lists: (readonly Source[])[]): Source[] =>
  [...new Map(lists.flat().map(source => [sourceKey(source), source])).values()]

/** Converts a product of the mall or one of the user's own coals. The name may be in either of two fields. */
export const toSource = <Item extends object>(item: Item & { id: BlendingCoalSource['id']; name: string; coal_source_name?: string; isChecked?: boolean }, inputType: SourceKind) =>
  ({ ...item, name: item.name || item.coal_source_name || '', inputType, isChecked: Boolean(item.isChecked), uniqueKey: `${inputType}-${item.id}` })
