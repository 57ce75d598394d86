import { mapApi } from '@/api/map'
import type { AddressComponent, KnownPlace, ReverseGeocodeQuery } from '@/api/records/places'
import type { Point } from '@/platform'
import { locate } from '@/platform'
import { premissionCheck } from '../permission'
import type { PlaceListItem } from './place-list'
import { listFound } from './place-list'

type Detail = Omit<ReverseGeocodeQuery, 'location'>

const surroundings: Detail = { output: 'JSON', radius: 3000, extensions: 'all' }

/** The map service writes an empty list where a region has no name of its own, such as the city of 北京市. */
const withTexts = (component: AddressComponent) =>
  Object.fromEntries(Object.entries(component).map(([name, value]) => [name, Array.isArray(value) && !value.length ? '' : value])) as unknown as AddressComponent

/** What the map service knows of a point: its address and what lies around it. Nothing where it knows none. */
export async function placeAt({ latitude, longitude }: Point, detail = surroundings): Promise<KnownPlace | undefined> {
  const { data } = await mapApi.getGlobalInverseGeocodingGaode({ location: `${longitude},${latitude}`, ...detail })
  if (Number(data?.status) === 1)
    return { ...data.regeocode, addressComponent: withTexts(data.regeocode.addressComponent) }
}

/** Where the user is, by name. Nothing when that isn't permitted or can't be found out. */
export async function currentPlace(detail?: Detail): Promise<KnownPlace | undefined> {
  try {
    if (await premissionCheck('Location') === 1)
      return await placeAt(await locate(), detail)
  }
  catch (error) {
    console.warn('Nobody knows where the phone is', error)
  }
}

/** Places that fit the words, near a point or anywhere. Nothing when the map service refuses. */
export async function searchPlaces(words: string, near?: Point): Promise<PlaceListItem[] | undefined> {
  const { data } = await mapApi.getGaodemap({ query: words, region: '', location: near ?? { longitude: '', latitude: '' } })
  return Number(data?.status) === 1 ? listFound(data.tips) : undefined
}
