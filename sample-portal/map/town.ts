/**
 * Streets, villages and shops. Cities and districts are real, the rest is generated from the coordinates, so that the map
 * and the search for places agree. Streets and most places follow a grid of crossings about 600 metres apart.
 */
import { brandNames } from '../names'
import { Random } from '../random'
import { isCity, kilometres, seats } from './geography'
import type { Point } from './geography'

/** Degrees between two crossings. */
const mesh = { longitude: 0.0068, latitude: 0.0054 }

interface Crossing extends Point {
  column: number
  row: number
  /** From 0 in the country to 1 in the middle of a large town. */
  density: number
}

const families = [...'王李张刘陈杨赵高白贺薛折乔郭石马']
const lands = ['家沟', '家塔', '家梁', '家湾', '家峁', '家庄', '家营', '家畔']

const grid = new Map<string, typeof seats>()
for (const seat of seats) {
  for (const x of [-1, 0, 1]) {
    for (const y of [-1, 0, 1]) {
      const key = `${Math.floor(seat.longitude * 5) + x} ${Math.floor(seat.latitude * 5) + y}`
      grid.set(key, [...grid.get(key) ?? [], seat])
    }
  }
}

const seatsAround = ({ longitude, latitude }: Point) =>
  grid.get(`${Math.floor(longitude * 5)} ${Math.floor(latitude * 5)}`) ?? []

interface Township extends Point {
  name: string
  /** Neighbouring townships that a road leads to. */
  roads: [column: number, row: number][]
}

/** Townships have a wider grid of their own, about ten kilometres apart. */
export const wideMesh = { longitude: 0.12, latitude: 0.09 }

const townships = new Map<string, Township>()

export function township(column: number, row: number): Township {
  const key = `${column} ${row}`
  let found = townships.get(key)
  if (!found) {
    const random = new Random(`township ${key}`)
    found = {
      longitude: (column + random.number(0.15, 0.85, 3)) * wideMesh.longitude,
      latitude: (row + random.number(0.15, 0.85, 3)) * wideMesh.latitude,
      name: `${random.pick(families)}${random.pick(lands)}镇`,
      roads: ([[column + 1, row], [column, row + 1], [column + 1, row + 1]] as [number, number][]).filter((_, i) => random.chance(i === 2 ? 0.25 : 0.6)),
    }
    townships.set(key, found)
  }
  return found
}

const townshipsAround = ({ longitude, latitude }: Point) => {
  const [column, row] = [Math.floor(longitude / wideMesh.longitude), Math.floor(latitude / wideMesh.latitude)]
  return [-1, 0, 1].flatMap(x => [-1, 0, 1].map(y => township(column + x, row + y)))
}

export const densityAt = (point: Point) => Math.max(
  0,
  ...seatsAround(point).map(seat => 1 - kilometres(seat, point) / (isCity(seat) ? 9 : 4.2)),
  ...townshipsAround(point).map(town => 0.4 - kilometres(town, point) / 3.5),
)

const crossings = new Map<string, Crossing>()

export function crossing(column: number, row: number): Crossing {
  const key = `${column} ${row}`
  let found = crossings.get(key)
  if (!found) {
    const random = new Random(`crossing ${key}`)
    const place = { longitude: column * mesh.longitude, latitude: row * mesh.latitude }
    const density = densityAt(place)
    const play = density > 0 ? 0.14 : 0.42
    found = {
      column,
      row,
      density,
      longitude: place.longitude + random.number(-play, play, 4) * mesh.longitude,
      latitude: place.latitude + random.number(-play, play, 4) * mesh.latitude,
    }
    if (crossings.size > 50_000)
      crossings.clear()
    crossings.set(key, found)
  }
  return found
}

const names = ['人民', '建设', '文化', '迎宾', '滨河', '团结', '新华', '和平', '东风', '幸福', '长青', '兴业', '科技', '工业', '站前', '民生', '富康', '学府', '朝阳', '安泰', '永兴', '育才', '康宁', '通达']

/** A street keeps its name for 40 crossings, about 24 kilometres. */
export const streetName = (way: '路' | '街', line: number, across: number) =>
  names[Math.abs(line * 7 + Math.floor(across / 40) * 5) % names.length]! + way

interface LocalPlace extends Point {
  name: string
  kind: 'village' | 'shop' | 'work' | 'public'
  address: string
  /** Where there is room for only one name, the one with the higher rank is shown. */
  rank: number
}

const shops = ['超市', '宾馆', '面馆', '汽修厂', '五金店', '药房', '羊肉馆', '轮胎店', '快捷酒店', '便利店']
const works = ['物流园', '停车场', '加油站', '煤场', '配货站', '建材城', '洗煤厂', '修理厂']
const publics = ['小学', '卫生院', '公园', '派出所', '农贸市场', '体育场', '客运站']
/** The places between one crossing and the next. */
export function placesAt(column: number, row: number): LocalPlace[] {
  const corner = crossing(column, row)
  const random = new Random(`places ${column} ${row}`)
  const within = (): Point => ({
    longitude: corner.longitude + random.number(0.15, 0.85, 3) * mesh.longitude,
    latitude: corner.latitude + random.number(0.15, 0.85, 3) * mesh.latitude,
  })
  if (corner.density === 0) {
    const village = `${random.pick(families)}${random.pick(lands)}村`
    return random.chance(0.045)
      ? [{ ...within(), name: village, kind: 'village', address: village, rank: 30 + random.whole(0, 9) }]
      : []
  }
  return Array.from({ length: random.whole(1, Math.ceil(corner.density * 6)) }, (_, i): LocalPlace => {
    const kind = random.next() < 0.6 ? 'shop' : random.chance(0.5) ? 'work' : 'public'
    const brand = random.pick(brandNames)
    const word = random.pick(kind === 'shop' ? shops : kind === 'work' ? works : publics)
    const street = random.chance(0.5) ? streetName('街', row, column) : streetName('路', column, row)
    return {
      ...within(),
      name: kind === 'public' ? `${street.slice(0, -1)}${word}` : `${brand}${word}`,
      kind,
      address: `${street}${random.whole(1, 320)}号`,
      rank: (kind === 'public' ? 14 : 4) + random.whole(0, 9) - i,
    }
  })
}

/** Columns and rows of the grid in an area, and of `more` rings around it. */
export function meshIn({ west, east, south, north }: { west: number; east: number; south: number; north: number }, more = 1, net = mesh): [column: number, row: number][] {
  const [left, right] = [Math.floor(west / net.longitude) - more, Math.ceil(east / net.longitude) + more]
  const [bottom, top] = [Math.floor(south / net.latitude) - more, Math.ceil(north / net.latitude) + more]
  return Array.from({ length: (right - left + 1) * (top - bottom + 1) }, (_, i) =>
    [left + i % (right - left + 1), bottom + Math.floor(i / (right - left + 1))])
}

const around = (point: Point, reach: number) => {
  const [x, y] = [reach / 111.2 / Math.cos(point.latitude * Math.PI / 180), reach / 111.2]
  return meshIn({ west: point.longitude - x, east: point.longitude + x, south: point.latitude - y, north: point.latitude + y }, 0)
}

export const crossingsAround = (point: Point) => around(point, 0.5).map(([column, row]) => crossing(column, row))

/** The generated places within `reach` kilometres, nearest first. */
export const placesAround = (point: Point, reach: number): LocalPlace[] =>
  around(point, reach)
    .flatMap(([column, row]) => placesAt(column, row))
    .filter(place => kilometres(place, point) <= reach)
    .sort((a, b) => kilometres(a, point) - kilometres(b, point))
