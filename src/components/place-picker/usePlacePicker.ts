import { computed, shallowRef } from 'vue'
import type { KnownPlace } from '@/api/records/places'
import { lastKnownPoint } from '@/app/user-location'
import { useBusy } from '@/composables/useBusy'
import type { Point } from '@/platform'
import { abortIfPageLeft, toast, usePage, wasHandled, withLoadingBar } from '@/platform'
import type { PlaceListItem } from '@/utils/places'
import { pointOf, readPoint } from '@/utils/places'
import { useOwnPosition } from './useOwnPosition'
import { addressAt, usePlaceList } from './usePlaceList'

export type PlacePicker = ReturnType<typeof usePlacePicker>

/**
 * A marker on a map and a list of places: a tap on either moves the marker.
 * The page's query may name the start with `latitude` and `longitude`, and a first search with `keyword`.
 * With `keepsChoice` a search leaves the chosen place as it is.
 */
export function usePlacePicker({ keepsChoice = false } = {}) {
  const { query } = usePage<'latitude' | 'longitude' | 'keyword'>()
  const list = usePlaceList()
  const own = useOwnPosition()
  const { busy, run } = useBusy()

  const point = shallowRef<Point>()
  const defaultPoint = lastKnownPoint()
  const marker = computed(() => point.value ?? defaultPoint)
  const chosen = shallowRef<PlaceListItem>()

  async function listAroundMarker(): Promise<void> {
    list.clear()
    await list.listAround(marker.value).catch(error => toast(error.message))
  }

  async function showPoint(to: Point): Promise<void> {
    own.forget()
    point.value = to
    chosen.value = undefined
    await listAroundMarker()
  }

  async function findMe(): Promise<void> {
    const here = await own.find().catch(error => void (error.code === 'refused' || toast(error.message)))
    if (here)
      await showPoint(here)
  }

  async function search(): Promise<void> {
    const isNew = await list.search(undefined, point.value)
    const isOver = !list.words.value.trim()
    if (!chosen.value || !(isNew || isOver))
      return
    if (isNew && !keepsChoice)
      chosen.value = undefined
    await listAroundMarker() // choosing the place had moved the marker
  }

  const { latitude, longitude, keyword } = query
  const start = Number(latitude) > 0 && Number(longitude) > 0 && readPoint(latitude, longitude)
  void (start ? showPoint(start) : findMe())
  if (keyword) {
    list.words.value = keyword
    void search()
  }

  return {
    list,
    /** Undefined while the marker is at the default position. */
    point,
    marker,
    chosen,
    locating: own.locating,
    busy,
    search,
    pickPoint(at: Point) {
      list.endSearch()
      void showPoint(at)
    },
    pickOwnPosition() {
      list.endSearch()
      void findMe()
    },
    choose(place: PlaceListItem) {
      own.forget()
      list.keepRows()
      point.value = pointOf(place)
      chosen.value = place
    },
    /** Calls `answer` with the marker's position and its full address. If the address can't be loaded, the user can try again. */
    confirm: (answer: (point: Point, place: KnownPlace, chosen?: PlaceListItem) => Promise<unknown>) => run(async () => {
      const [at, choice] = [marker.value, chosen.value]
      const place = await abortIfPageLeft(withLoadingBar(addressAt(at))).catch(error => void (wasHandled(error) || toast(error.message)))
      if (place)
        await answer(at, place, choice)
    }),
  }
}
