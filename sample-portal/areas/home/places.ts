import { Hono } from 'hono'
import type { NearbyPlace, PlaceTip, ReverseGeocodeResult } from '@/api/records/places'
import { cityOf, districtAt, isCity, kilometres, nearestOf, provinceOf, seats } from '../../map/geography'
import type { Point, Seat } from '../../map/geography'
import { crossingsAround, placesAround, streetName } from '../../map/town'
import { answer, get, visitor } from '../../portal'
import { readRecord } from '../../texts'
import { parks, stations } from '../coal/coal-sources'
import { coalYards, mines } from '../coal/mines'
import { miningAreas } from '../coal/mining-areas'

const site = new Hono()

/** The map's tiles. The code that draws them is loaded when the first one is requested. */
site.get('/tiles/:zoom/:column/:file', async (c) => {
  const [zoom, column, row] = [c.req.param('zoom'), c.req.param('column'), c.req.param('file').replace('.svg', '')].map(Number)
  if (![zoom, column, row].every(value => Number.isSafeInteger(value) && value! >= 0) || zoom! > 20)
    return c.notFound()
  const { drawTile } = await import('../../map/tile')
  return c.body(drawTile(zoom!, column!, row!, { areas: miningAreas, mines: mines.all(), yards: coalYards.all() }), 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' })
})

export default site

interface Known extends Point {
  name: string
  address: string
}

const textOf = ({ longitude, latitude }: Point) => `${longitude.toFixed(6)},${latitude.toFixed(6)}`

const tradePlaces = (): Known[] => [
  ...[...mines.all(), ...coalYards.all()].map(one => ({ ...one, name: one.short_name })),
  ...parks.all(),
  ...stations.all(),
]

/** Reads a point such as "109.78,39.6"; undefined if the text contains none. */
function readPoint(text: unknown): Point | undefined {
  const [longitude, latitude] = String(text ?? '').split(',').map(Number)
  return Number.isFinite(longitude) && Number.isFinite(latitude) && Math.abs(longitude!) <= 180 && Math.abs(latitude!) < 85
    ? { longitude: longitude!, latitude: latitude! }
    : undefined
}

export function describe(point: Point): ReverseGeocodeResult {
  const district = districtAt(point)
  const [province, city] = [provinceOf(district.code), cityOf(district.code)]
  const trade = tradePlaces().filter(place => kilometres(place, point) < 3)
  const nearby: Known[] = [...trade, ...placesAround(point, 3).slice(0, 30)].sort((a, b) => kilometres(a, point) - kilometres(b, point))
  const corner = nearestOf(crossingsAround(point), point)!
  const street = corner.density > 0 ? `${streetName('街', corner.row, corner.column)}与${streetName('路', corner.column, corner.row)}交叉口` : ''
  const listed = nearby.map((place): NearbyPlace => ({ name: place.name, address: place.address, location: textOf(place) }))
  return {
    status: 1,
    regeocode: {
      formatted_address: `${province}${city === province ? '' : city}${district.name}${street || nearby[0]?.name || ''}`,
      addressComponent: { province, city: city === province ? [] : city, district: district.name, citycode: district.code.slice(0, 4), adcode: district.code },
      pois: listed,
      aois: listed.slice(0, 1).filter((_, i) => kilometres(nearby[i]!, point) < 0.4),
      roadinters: [{ location: textOf(corner) }],
    },
  }
}

get('/gao_de_map/get_global_inverse_geocoding', visitor(({ query }) => {
  const point = readPoint(query.location)
  return answer(point ? describe(point) : { status: 0, info: 'INVALID_PARAMS' })
}))

const asTip = (place: Known): PlaceTip => {
  const { code, name } = districtAt(place)
  const [province, city] = [provinceOf(code), cityOf(code)]
  return {
    name: place.name,
    address: place.address,
    district: `${province}${city === province ? '' : city}${name}`,
    city,
    pname: province,
    cityname: city,
    adname: name,
    location: textOf(place),
  }
}

const seatPlace = (seat: Seat): Known => ({ ...seat, address: `${provinceOf(seat.code)}${cityOf(seat.code)}` })

/** Searches around the town with which the text begins, as in "神木 宾馆", or else around `near`. */
export function search(text: string, near?: Point): PlaceTip[] {
  const words = text.trim().split(/\s+/).filter(Boolean)
  if (!words.length)
    return []
  const called = (seat: Seat, word: string) => word.startsWith(seat.name.replace(/[市县区旗]$/, '')) && seat.name.length > 2
  const town = seats.filter(seat => called(seat, words[0]!)).sort((a, b) => b.name.length - a.name.length)[0]
  const rest = town ? [words[0]!.replace(town.name, '').replace(town.name.slice(0, -1), ''), ...words.slice(1)].filter(Boolean) : words
  const centre = town ?? near ?? seats.find(seat => seat.name === '康巴什区')!
  const holds = (place: Known) => rest.every(word => `${place.name} ${place.address}`.includes(word))
  const byDistance = (a: Known, b: Known) => kilometres(a, centre) - kilometres(b, centre)

  const whole = words.join('')
  const fullName = ({ code, name }: Seat) => `${provinceOf(code)}${cityOf(code)}${name}`
  const towns = seats
    .filter(seat => seat.name.includes(whole) || (whole.length > 3 && fullName(seat).includes(whole)))
    .sort((a, b) => Number(b.name === whole) - Number(a.name === whole) || Number(isCity(b)) - Number(isCity(a)) || kilometres(a, centre) - kilometres(b, centre))
    .map(seatPlace)
  const places = rest.length
    ? [...tradePlaces().filter(holds).sort(byDistance), ...placesAround(centre, 8).filter(holds)]
    : placesAround(centre, 1.5)
  const tips = [...towns.slice(0, 5), ...places].slice(0, 20).map(asTip)
  // If many places but no town fit the text, the text itself is the first suggestion, without a location.
  return places.length > 5 && rest.length && !towns.length ? [{ name: whole, address: '', district: '' }, ...tips] : tips
}

get('/gao_de_map/get_gaodemap', visitor(({ query }) => {
  const { longitude, latitude } = readRecord(query.location)
  return answer({ status: 1, tips: search(query.query ?? '', readPoint(longitude && latitude && `${longitude},${latitude}`)) })
}))
