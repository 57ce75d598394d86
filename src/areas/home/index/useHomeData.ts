import { ref, shallowRef } from 'vue'
import type { WeatherForecastDay } from '@/api/records/home'
import type { HomePrefetch } from '@/app/startup/home-prefetch'
import { loadHome } from '@/app/startup/home-prefetch'
import { readStored, whenShown, writeStored } from '@/platform'

/**
 * The banners among the goods, the merchants, the weather, and whether the page has its New Year look. Banners and merchants are
 * undefined until their first request has ended, so that the page can reserve their space.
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
    // On Android, the app changes its icon on the launcher once the user leaves it.
    if (data?.change_icon !== undefined && data.change_icon !== readStored('changeIconNum'))
      writeStored('changeIconNum', data.change_icon)
  })

  return { banners, maps, merchants, forecast, isFestive, refresh }
}
