import { ref, shallowRef } from 'vue'
import type { WeatherForecastDay } from '@/api/records/home'
import type { HomePrefetch } from '@/app/startup/home-prefetch'
import { loadHome } from '@/app/startup/home-prefetch'
import { readStored, whenShown, writeStored } from '@/platform'

/**
 * What stands around the goods. It is asked for on every show; what doesn't come leaves its part as it was.
 * The lists are missing until the first answer, so that the page can keep their places.
 */
export function useHomeData() {
  const banners = shallowRef<HomePrefetch['banner']>()
  const maps = shallowRef<HomePrefetch['mapGoods']>()
  const merchants = shallowRef<HomePrefetch['suppliers']>()
  const forecast = shallowRef<WeatherForecastDay[]>([])
  const isFestive = ref(false)

  const load = <K extends keyof HomePrefetch>(key: K, show: (answer: HomePrefetch[K]) => void) => loadHome(key).then(show).catch(() => {})

  function refresh() {
    void load('banner', found => banners.value = found).then(() => banners.value ??= [])
    void load('mapGoods', found => maps.value = found).then(() => maps.value ??= [])
    void load('suppliers', found => merchants.value = found).then(() => merchants.value ??= [])
    void load('weather', ({ ok, data }) => {
      if (ok && data?.forecast?.length)
        forecast.value = data.forecast
    })
  }
  whenShown(refresh)

  void load('skin', ({ ok, data }) => {
    if (!ok)
      return
    isFestive.value = Boolean(data?.is_new_year)
    // The app changes its icon on the launcher once the user leaves it.
    if (data?.change_icon !== undefined && data.change_icon !== readStored('changeIconNum'))
      writeStored('changeIconNum', data.change_icon)
  })

  return { banners, maps, merchants, forecast, isFestive, refresh }
}
