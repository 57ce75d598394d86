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

/** The address of a point with its crossroads, as the price boards ask for it. */
export const streetDetail: Detail = {
  coordtype: 'gcj02ll',
  ret_coordtype: 'gcj02ll',
  output: 'json',
  radius: 1000,
  extensions_poi: 1,
  extensions_road: true,
  extensions_town: true,
}

/** As exact as the map service takes them: to 10 centimetres. */
const degrees = (value: number) => Number(value.toFixed(6))

/** What the map service knows of a point: its address and what lies around it. Nothing where it knows none. */
export async function placeAt({ latitude, longitude }: Point, detail = surroundings): Promise<KnownPlace | undefined> {
  const { data } = await mapApi.getGlobalInverseGeocodingGaode({ location: `${degrees(longitude)},${degrees(latitude)}`, ...detail })
  if (Number(data?.status) !== 1)
    return undefined
  const { addressComponent, ...place } = data.regeocode
  return { ...place, addressComponent: { ...addressComponent, ...namedRegion(addressComponent) } }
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
  if (Number(data?.status) !== 1)
    return undefined
  const tips = listFound(data.tips)
  return tips.length ? tips : listFound(data.pois)
}
