import type { ShallowRef } from 'vue'
import { shallowRef } from 'vue'
import { whenShown } from '@/platform'
import type { BannerPlace, HomeBannerEntry } from '@/utils/banners'
import { loadBanners } from '@/utils/banners'

/**
 * The banners of one place, loaded whenever the page is shown. Undefined until the first request has ended; a `MediaSwiper` keeps
 * their place free meanwhile.
 */
export function useBanners(place: BannerPlace): ShallowRef<HomeBannerEntry[] | undefined> {
  const banners = shallowRef<HomeBannerEntry[]>()
  whenShown(async () => banners.value = await loadBanners(place).catch(() => banners.value ?? []))
  return banners
}
