import type { BlendingCoalSource, BlendType } from '@/api/records/blending'
import { toast, writeStored } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'
import { isFilled } from './sources'

declare module '@/platform/storage' {
  interface StoredValues {
    /** On its way to the page that shows it. */
    coalBlendingPlatformCoalSourceDetail: BlendingCoalSource
  }
}

const pages = '/subPackages/package-three/coal-blending-new'

export const chooseSourcePage = `${pages}/choose-coal-source`
export const ownSourcePage = `${pages}/indicator-entry-coal-source`
export const platformSourcePage = `${pages}/platform-coal-source`

/** Shows a coal on the page of its kind. With a context an own one comes back to that place of the list once it was corrected. */
export async function openBlendingCoalSource(source: BlendingCoalSource, context: { sourcePage?: BlendType; editIndex?: number } = {}): Promise<void> {
  const { id, inputType } = source
  if (!isFilled(id) || !inputType)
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
