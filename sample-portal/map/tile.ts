/** One square of the map: the land, the towns, and the places of the coal trade. */
import { Random } from '../random'
import { isCity, provinceOf, seats } from './geography'
import type { Point } from './geography'
import { drawLabels, labelMargin } from './labels'
import type { Label } from './labels'
import { cityBorders, districtBorders, highways, islands, motorways, provinceBorders, provinces, sea, water } from './land'
import type { Box, Line } from './land'
import { linePath, project, shapePath, tileSize, viewOf } from './projection'
import type { Spot, View } from './projection'
import { crossing, meshIn, placesAt, streetName, township, wideMesh } from './town'

export interface Trade {
  areas: (Point & { name: string })[]
  mines: (Point & { short_name: string })[]
  yards: (Point & { short_name: string })[]
}

const landTones = ['#f6f3ec', '#f4f2ee', '#f7f4e9', '#f3f3ec', '#f8f3ee']

export function drawTile(zoom: number, column: number, row: number, trade: Trade): string {
  const view = viewOf(zoom, column, row)
  const parts = [
    ground(view),
    zoom >= 7 && zoom <= 12 ? coalfields(view, trade) : '',
    zoom >= 13 ? blocks(view) : '',
    rivers(view),
    borders(view),
    zoom >= 11 ? streets(view) : '',
    zoom >= 10 ? countryRoads(view) : '',
    greatRoads(view),
    `<g text-anchor="middle" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif" paint-order="stroke" stroke="#fff" stroke-opacity=".9" stroke-width="3" stroke-linejoin="round">${drawLabels(view, labelsOf(view, trade))}</g>`,
  ]
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${tileSize}" height="${tileSize}" viewBox="0 0 ${tileSize} ${tileSize}">${parts.join('')}</svg>`
}

function seen(view: View) {
  const [left, top] = project({ longitude: view.west, latitude: view.north })
  const [right, bottom] = project({ longitude: view.east, latitude: view.south })
  const margin = (right - left) / 10
  return (box: Box) => box.right > left - margin && box.left < right + margin && box.bottom > top - margin && box.top < bottom + margin
}

const stroke = (path: string, colour: string, width: number, more = '') =>
  path && `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round"${more}/>`

const linesIn = (view: View, lines: Line[]) => lines.filter(seen(view)).map(({ line }) => linePath(view, line)).join('')

function ground(view: View): string {
  const shapes = provinces.filter(seen(view)).map(({ region, line }) => {
    const path = shapePath(view, line)
    const tone = landTones[view.zoom > 8 ? 0 : Number(region) % landTones.length]!
    return path && `<path d="${path}" fill="${tone}" stroke="${tone}"/>`
  })
  const abroad = [sea, ...islands].filter(seen(view)).map((part) => {
    const path = shapePath(view, part.line)
    return path && `<path d="${path}" fill="${part === sea ? '#b3d9f4' : '#ecece6'}"/>`
  })
  return `<path d="M0 0h${tileSize}v${tileSize}H0z" fill="#ecece6"/>${abroad.join('')}${shapes.join('')}${view.zoom >= 8 ? woods(view) : ''}`
}

/** A roughly round shape, a little different for each name. */
function patch(centre: Point, radius: number, name: string): Spot[] {
  const random = new Random(`patch ${name}`)
  return Array.from({ length: 18 }, (_, i) => {
    const [angle, far] = [i / 18 * 2 * Math.PI, radius * random.number(0.7, 1.15)]
    return project({ longitude: centre.longitude + far * Math.cos(angle) * 1.25, latitude: centre.latitude + far * Math.sin(angle) })
  })
}

const woodMesh = { longitude: 0.16, latitude: 0.12 }

const woods = (view: View) => meshIn(view, 1, woodMesh).map(([column, row]) => {
  const random = new Random(`wood ${column} ${row}`)
  const centre = { longitude: (column + random.next()) * woodMesh.longitude, latitude: (row + random.next()) * woodMesh.latitude }
  const path = random.chance(0.4) ? shapePath(view, patch(centre, random.number(0.012, 0.04, 4), `wood ${column} ${row}`)) : ''
  return path && `<path d="${path}" fill="#dcebcd"/>`
}).join('')

const coalfields = (view: View, { areas }: Trade) => areas.map((area) => {
  const path = shapePath(view, patch(area, 0.2, area.name))
  return path && `<path d="${path}" fill="#8a7a66" fill-opacity=".12" stroke="#8a7a66" stroke-opacity=".35" stroke-dasharray="5 4"/>`
}).join('')

const rivers = (view: View) => water.filter(seen(view)).map(({ line, width }) =>
  stroke(linePath(view, line), '#a8d2f0', Number((width * Math.max(0.7, (view.zoom - 4) * 0.55)).toFixed(1)))).join('')

const borders = (view: View) => [
  view.zoom >= 9 ? stroke(linesIn(view, districtBorders), '#c9c3b6', 1, ' stroke-dasharray="2 4"') : '',
  view.zoom >= 6 ? stroke(linesIn(view, cityBorders), '#bdb6a6', 1, ' stroke-dasharray="6 4"') : '',
  stroke(linesIn(view, provinceBorders), '#a79f8e', view.zoom < 7 ? 1.2 : 1.8, view.zoom < 7 ? '' : ' stroke-dasharray="9 4 2 4"'),
].join('')

/** A road is a broad line with a narrower one on it. */
const road = (path: string, edge: string, surface: string, width: number) =>
  stroke(path, edge, width + 1.4) + stroke(path, surface, width)

function greatRoads(view: View): string {
  const { zoom } = view
  const width = Math.max(1, (zoom - 5) * 0.62)
  return [
    zoom >= 8 ? road(linesIn(view, highways), '#e3c77a', '#fff1b8', width * 0.7) : '',
    zoom >= 5 ? road(linesIn(view, motorways), '#e0963f', '#ffc978', width) : '',
  ].join('')
}

/** Roads from township to township. */
const countryRoads = (view: View) => road(meshIn(view, 2, wideMesh).flatMap(([column, row]) => {
  const from = township(column, row)
  return from.roads.map(([x, y]) => linePath(view, [project(from), project(township(x, y))]))
}).join(''), '#ded7c6', '#fff', Math.max(1, (view.zoom - 9) * 0.9))

const neighbours = [[1, 0], [0, 1]] as const

function streets(view: View): string {
  const [small, main, lanes]: string[][] = [[], [], []]
  for (const [column, row] of meshIn(view)) {
    const from = crossing(column, row)
    for (const [right, up] of neighbours) {
      const to = crossing(column + right, row + up)
      const path = linePath(view, [project(from), project(to)])
      const important = (right ? row : column) % 3 === 0
      if (from.density > 0 && to.density > 0)
        (important ? main : small)!.push(path)
      else if (view.zoom >= 12 && important && new Random(`lane ${column} ${row} ${up}`).chance(0.55))
        lanes!.push(path)
    }
  }
  const width = (view.zoom - 9) * 0.9
  return stroke(lanes!.join(''), '#e4dfd2', Math.max(1, width * 0.5))
    + (view.zoom >= 13 ? road(small!.join(''), '#dcd6c8', '#fff', width) : '')
    + road(main!.join(''), '#d6cfbd', '#fff', width * (view.zoom >= 13 ? 1.7 : 1))
}

/** Parks and houses between the streets. */
function blocks(view: View): string {
  return meshIn(view).map(([column, row]) => {
    const corners = [crossing(column, row), crossing(column + 1, row), crossing(column + 1, row + 1), crossing(column, row + 1)]
    if (corners.some(({ density }) => density === 0))
      return ''
    const random = new Random(`block ${column} ${row}`)
    const kind = random.next()
    const field = shapePath(view, corners.map(project))
    if (!field)
      return ''
    const lake = kind >= 0.1 && kind < 0.13 ? shapePath(view, patch(corners[0]!, 0.0016, `lake ${column} ${row}`)) : ''
    const surface = `<path d="${field}" fill="${kind < 0.13 ? '#d3ecc4' : '#efebe2'}"/>${lake && `<path d="${lake}" fill="#b3d9f4"/>`}`
    if (view.zoom < 15 || kind < 0.13)
      return surface
    const [from, to] = [corners[0]!, corners[2]!]
    const place = (x: number, y: number) => project({ longitude: from.longitude + (to.longitude - from.longitude) * x, latitude: from.latitude + (to.latitude - from.latitude) * y })
    const houses = Array.from({ length: 25 }, (_, i) => {
      const [x, y] = [0.12 + i % 5 * 0.165, 0.12 + Math.floor(i / 5) * 0.165]
      const [width, depth] = [random.number(0.07, 0.13), random.number(0.05, 0.1)]
      return random.chance(0.8) ? shapePath(view, [place(x, y), place(x + width, y), place(x + width, y + depth), place(x, y + depth)]) : ''
    })
    return `${surface}<path d="${houses.join('')}" fill="#e2dccf" stroke="#d3ccbd" stroke-width=".6"/>`
  }).join('')
}

const plainName = (name: string) => name.replace(/(?:特别行政区|壮族自治区|回族自治区|维吾尔自治区|自治区|省|市)$/, '')

/** The capital of each province, by the first two digits of the code. */
const capitals = new Map(seats.filter(isCity).map(seat => [seat.code.slice(0, 2), seat] as const).toReversed())

function labelsOf(view: View, { areas, mines, yards }: Trade): Label[] {
  const { zoom } = view
  const labels: Label[] = []
  const add = (point: Point, label: Omit<Label, 'at'>) => {
    const at = project(point)
    if (view.near(at, labelMargin))
      labels.push({ at, ...label })
  }

  if (zoom <= 5) {
    for (const seat of capitals.values())
      add(seat, { text: plainName(provinceOf(seat.code)), rank: 100, size: 13, colour: '#6b6558', bold: true })
  }
  else {
    for (const seat of seats) {
      if (seat.name.includes('直辖'))
        continue
      if (isCity(seat))
        add(seat, { text: plainName(seat.name), rank: capitals.get(seat.code.slice(0, 2)) === seat ? 99 : 90, size: zoom < 8 ? 12.5 : 15, colour: '#3d3a34', bold: true, mark: zoom < 10 ? '#d8562f' : undefined })
      else if (zoom >= 8)
        add(seat, { text: seat.name, rank: 70, size: zoom < 11 ? 11.5 : 14, colour: '#57534a', mark: zoom < 11 ? '#a39b8a' : undefined })
    }
  }
  if (zoom >= 7 && zoom <= 11) {
    for (const area of areas)
      add({ longitude: area.longitude, latitude: area.latitude + 0.05 }, { text: `${area.name}矿区`, rank: 62, size: 11.5, colour: '#7b6440' })
  }
  if (zoom >= 9) {
    for (const mine of mines)
      add(mine, { text: mine.short_name, rank: 60, size: 11.5, colour: '#4a4a4a', mark: '#2b2b2b' })
  }
  if (zoom >= 11) {
    for (const yard of yards)
      add(yard, { text: yard.short_name, rank: 55, size: 11.5, colour: '#4a4a4a', mark: '#8a5a2b' })
  }
  const reach = (view.east - view.west) * labelMargin / tileSize
  const around = { west: view.west - reach, east: view.east + reach, south: view.south - reach, north: view.north + reach }
  if (zoom >= 10) {
    for (const [column, row] of meshIn(around, 1, wideMesh)) {
      const town = township(column, row)
      add(town, { text: town.name, rank: 45, size: 12, colour: '#6d685e' })
    }
  }
  if (zoom >= 12) {
    const colours = { village: '#6d685e', shop: '#b0632a', work: '#4f6f96', public: '#3f8a6a' }
    for (const [column, row] of meshIn(around, 0)) {
      for (const { name, kind, rank, ...point } of placesAt(column, row)) {
        if (kind === 'village' || zoom >= 15 || (zoom === 14 && rank > 18))
          add(point, { text: name, rank, size: kind === 'village' ? 12 : 11, colour: colours[kind], mark: kind === 'village' ? undefined : colours[kind] })
      }
      if (zoom >= 14 && (column + row * 2) % 5 === 0 && crossing(column, row).density > 0) {
        const [from, to] = [crossing(column, row), crossing(column + 1, row)]
        add({ longitude: (from.longitude + to.longitude) / 2, latitude: (from.latitude + to.latitude) / 2 }, { text: streetName('街', row, column), rank: 28, size: 11, colour: '#8b8678' })
      }
    }
  }
  return labels
}
