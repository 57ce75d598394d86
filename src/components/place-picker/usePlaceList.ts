import { computed, ref, shallowRef } from 'vue'
import type { KnownPlace } from '@/api/records/places'
import type { Point } from '@/platform'
import type { PlaceListItem } from '@/utils/places'
import { distanceText, listNearby, metresBetween, placeAt, pointOf, searchPlaces } from '@/utils/places'
import { useLatest } from '@/composables/useLatest'

export interface PlaceRow {
  place: PlaceListItem
  /** Such as "1.2公里". */
  distance?: string
}

/** Fails with a message for the user. */
export async function addressAt(point: Point): Promise<KnownPlace> {
  const place = await placeAt(point).catch(() => Promise.reject(new Error('网络错误')))
  if (!place)
    throw new Error('获取逆地理编码出错')
  return place
}

const toRows = (places: PlaceListItem[], from?: Point): PlaceRow[] =>
  places.map(place => ({ place, distance: from && distanceText(metresBetween(from, pointOf(place))) }))

/** The places near a point, or the results of a search. */
export function usePlaceList() {
  const words = ref('')
  const found = useLatest<PlaceRow[]>()
  const nearby = useLatest<{ address: string; rows: PlaceRow[] }>()
  const retry = shallowRef<() => void>()

  /** If the request fails, the user can repeat it. */
  async function orRetry<Result>(load: () => Promise<Result>): Promise<Result> {
    retry.value = undefined
    try {
      return await load()
    }
    catch (error) {
      retry.value = () => void orRetry(load).catch(() => {}) // the user can try again
      throw error
    }
  }

  return {
    words,
    rows: computed(() => found.value.value ?? nearby.value.value?.rows ?? []),
    nearest: computed(() => nearby.value.value?.rows[0]?.place),
    loading: computed(() => found.loading.value || (!found.value.value && nearby.loading.value)),
    /** The address of the point. */
    address: computed(() => nearby.value.value?.address ?? ''),
    /** Set after a request has failed: repeats it. */
    retry,
    hint: computed(() => found.value.value ? '没有找到相关地点，换个词试试' : nearby.value.value ? '附近没有地点' : '可搜索地名、道路或企业'),

    /** Fails with a message for the user. */
    async listAround(point: Point): Promise<void> {
      await orRetry(() => nearby.load(async () => {
        const place = await addressAt(point)
        return { address: place.formatted_address, rows: toRows(listNearby(place), point) }
      }))
    },

    /** Returns true if there is a new result. Without a search text, the places near the point are shown again. */
    async search(near?: Point, from = near): Promise<boolean> {
      const text = words.value.trim()
      if (!text) {
        found.set(undefined)
        return false
      }
      return orRetry(() => found.load(async () => {
        const places = await searchPlaces(text, near)
        return places && toRows(places, from)
      })).catch(() => false) // the page offers to try again
    },

    /** Keeps the current rows, even if a search is still running. */
    keepRows: () => found.set(found.value.value),

    endSearch(): void {
      words.value = ''
      found.set(undefined)
    },

    /** Removes the places near the old point. */
    clear: () => nearby.set(undefined),
  }
}
