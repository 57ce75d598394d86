import type { BlendingCoalSource, BlendType } from '@/api/records/blending'
import type { GoodsItem } from '@/api/records/goods'
import { readStored, removeStored, toast, writeStored } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'
import { isMissing } from '@/utils/numbers'
import { ownSourcePage, platformSourcePage } from './routes'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The coal that is passed to the page with its details. */
    coalBlendingPlatformCoalSourceDetail: BlendingCoalSource
  }
}

/**
 * Opens the details of a coal. If the user edits one of their own coals there, `context` tells which entry of the blending page's
 * list has to be updated.
 */
export async function openBlendingCoalSource(source: BlendingCoalSource, context: { sourcePage?: BlendType; editIndex?: number } = {}): Promise<void> {
  const { id, inputType } = source
  if (isMissing(id) || !inputType)
    return toast('未获取到煤源信息')
  const query = { id, ...context }
  if (inputType === 'input') {
    await navigateWithQuery(ownSourcePage, query)
  }
  else if (inputType === 'platform') {
    writeStored('coalBlendingPlatformCoalSourceDetail', source)
    await navigateWithQuery(`${platformSourcePage}-detail`, query)
  }
}

/** Returns and removes the stored coal that the page was opened for. Fields of goods get the names that blending uses. */
export function readHandedSource(id?: string): BlendingCoalSource | undefined {
  const source = readStored('coalBlendingPlatformCoalSourceDetail') as BlendingCoalSource & Partial<GoodsItem & { coal_source_name: string }> | undefined
  removeStored('coalBlendingPlatformCoalSourceDetail')
  if (!source || (id && String(source.id) !== id))
    return undefined
  return {
    ...source,
    name: source.coal_source_name || source.name || source.goods_show_name || '-',
    heat_value: source.heat_value ?? source.calorific_value,
    sulfur_content: source.sulfur_content ?? source.sulfur_value,
    price: source.price ?? source.goods_price,
  }
}
