import { goodsApi } from '@/api/goods'
import type { GoodsFactoryLocation } from '@/api/records/goods'
import type { Id } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import type { ShareRequest } from '@/platform'
import { abortIfSuperseded, toast, withLoadingBar } from '@/platform'
import { miniProgramId, ossBaseUrl, shareWebBase } from '@/settings'
import { navigateWithQuery } from '@/utils/navigation'
import { unwrapOkData } from '@/utils/request-guards'
import { pickShareImageUrl } from '@/utils/share'

/** The query of the map page: the place, and the card with which that page shares it. */
function describePlace({ id, type, short_name, address, latitude, longitude, picture_urls, coal_factory_type }: GoodsFactoryLocation) {
  const source = `coaltype=${type}&id=${id}`
  const miniPage = coal_factory_type === '园区煤厂' ? `park-detail?${source}` : `details?${source}&search=false`
  const shareParam: Extract<ShareRequest, { type: 5 }> = {
    provider: 'weixin',
    scene: 'WXSceneSession',
    type: 5,
    title: short_name ?? '',
    imageUrl: pickShareImageUrl(picture_urls, ossBaseUrl),
    miniProgram: { id: miniProgramId, path: encodeURIComponent(`/subPackages/package-two/SearchCoal/${miniPage}`), type: 0, webUrl: `${shareWebBase}/#/subPackages/mine-package/SearchCoal/${miniPage}` },
  }
  return { latitude, longitude, address, placeName: short_name, shareParam }
}

/** Opens the map at the factory that processed the coal, or at the mine that it comes from. */
export function useOpenOnMap() {
  const { run } = useBusy({ readOnly: true })
  return (wanted: { mine_factory_id?: Id } | { producer_id?: Id }) => run(async () => {
    if (!Object.values(wanted)[0])
      return toast('未找到生产洗选厂家id')
    const answer = await abortIfSuperseded(withLoadingBar(goodsApi.getGoodsFactoryAndProducer(wanted)))
    const { factory, producer } = unwrapOkData(answer)
    const place = factory ?? producer
    if (!place)
      return toast('未找查到生产洗选厂家信息')
    if (place.latitude && place.longitude)
      await navigateWithQuery('/pages/location/location', describePlace(place))
  })
}
