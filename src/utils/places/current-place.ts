import { mapApi } from '@/api/map'
import type { KnownPlace, ReverseGeocodeQuery } from '@/api/records/places'
import type { Point } from '@/platform'
import { locate } from '@/platform'
import { premissionCheck } from '../permission'
import type { PlaceListItem } from './place-list'
import { listFound } from './place-list'
import { namedRegion } from './full-address'

type Detail = Omit<ReverseGeocodeQuery, 'location'>

const surroundings: Detail = { output: 'JSON', radius: 3000, extensions: 'all' }

/** Parameters for an address with nearby roads. */
export const streetDetail: Detail = {
  coordtype: 'gcj02ll',
  ret_coordtype: 'gcj02ll',
  output: 'json',
  radius: 1000,
  extensions_poi: 1,
  extensions_road: true,
  extensions_town: true,
}

/** The map service accepts six decimals, which is exact to 10 cm. */
const degrees = (value: number) => Number(value.toFixed(6))

/** The address of a point and the places around it; undefined if the map service refuses. */
export async function placeAt({ latitude, longitude }: Point, detail = surroundings): Promise<KnownPlace | undefined> {
  const { data } = await mapApi.getGlobalInverseGeocodingGaode({ location: `${degrees(longitude)},${degrees(latitude)}`, ...detail })
  if (Number(data?.status) !== 1)
    return undefined
  const { addressComponent, ...place } = data.regeocode
  return { ...place, addressComponent: { ...addressComponent, ...namedRegion(addressComponent) } }
}

/** The address where the user is; undefined if locating isn't permitted or fails. */
export async function currentPlace(detail?: Detail): Promise<KnownPlace | undefined> {
  try {
    if (await premissionCheck('Location') === 1)
      return await placeAt(await locate(), detail)
  }
  catch (error) {
    console.warn('Nobody knows where the phone is', error)
  }
}

/** Places that match the words, near a point or anywhere; undefined if the map service refuses. */
export async function searchPlaces(words: string, near?: Point): Promise<PlaceListItem[] | undefined> {
  const { data } = await mapApi.getGaodemap({ query: words, region: '', location: near ?? { longitude: '', latitude: '' } })
  if (Number(data?.status) !== 1)
    return undefined
  const tips = listFound(data.tips)
  return tips.length ? tips : listFound(data.pois)
}
