/*
 * Turns the current coal quotes into tables of prices and serves them as pictures. A route answers
 * only with a picture name that holds the board and the market day. The handler registered under
 * quote-board takes the board out of that name, runs its function from boardSheets and passes the
 * resulting sheet to drawSheet. Sheets are built at that moment from products, mines and mining
 * areas, so nothing computed is kept between pictures.
 */
import type { QuoteType } from '@/api/records/quotations'
import { pictures } from '../../drawings'
import { answer, get, visitor } from '../../portal'
import { dateOf, lastChange, marketDay, priceOn } from '../coal/market'
import { mines } from '../coal/mines'
import { miningAreas } from '../coal/mining-areas'
import type { Product } from '../coal/products'
import { products } from '../coal/products'
import { productsOf } from './boards'
import { drawSheet } from './price-sheet'
import type { PriceSheet, SheetRow } from './price-sheet'

/** What each picture shows. An area adds its own boards: `boardSheets.set('port', () => …)`. */
export const boardSheets = new Map<string, () => PriceSheet>()

/**
 * Every quoted product must have a mine in the collection; otherwise reading its name or area
 * throws.
 */
const mineOf = ({ mine_id }: Product) => mines.get(mine_id)!

const rowOf = (product: Product): SheetRow => ({
  name: mineOf(product).short_name,
  cells: [product.product_name, product.calorific_value, product.one_vote_price, product.two_vote_price],
  change: product.one_vote_gains,
})

/**
 * Groups follow the order of miningAreas, not that of the items. An item whose area isn't listed
 * there appears nowhere, and areas without rows get no heading.
 */
function byArea<Item>(items: Item[], areaOf: (item: Item) => string, toRow: (item: Item) => SheetRow) {
  return miningAreas.map(({ name, region }) => ({ name: `${region} · ${name}`, rows: items.filter(item => areaOf(item) === name).map(toRow) }))
    .filter(({ rows }) => rows.length)
}

const mineBoard = (title: string, type: QuoteType) => (): PriceSheet => ({
  title,
  columns: ['产品', '热值', '不含税', '含税'],
  groups: byArea(productsOf(type), product => mineOf(product).mining_area, rowOf),
})

boardSheets.set('lump', mineBoard('块煤报价', 1))
boardSheets.set('raw', mineBoard('原粉煤报价', 2))
boardSheets.set('seed', mineBoard('籽煤报价', 4))
boardSheets.set('xinjiang', mineBoard('疆煤报价', 5))

/** The average prices of each area's mines, a week ago and today. */
boardSheets.set('pit', () => {
  const today = marketDay()
  // Without coals this gives 0 instead of dividing by zero; such areas are left out of the rows
  // below.
  const middle = (coals: Product[], on: number) => coals.length ? Math.round(coals.reduce((sum, { quoted }) => sum + priceOn(quoted, on), 0) / coals.length) : 0
  const sizes = ['块煤', '籽煤', '原粉煤']
  return {
    title: '坑口煤价指数',
    columns: ['上周', '本日'],
    groups: sizes.map(kind => ({
      name: kind,
      rows: miningAreas.flatMap(({ name }): SheetRow[] => {
        const coals = products.where(one => one.product_type === kind && mineOf(one).mining_area === name)
        // Both averages are rounded before they are subtracted, so the change matches the two
        // printed numbers: 612 and 618 give 6.
        const [before, now] = [middle(coals, today - 7), middle(coals, today)]
        return coals.length ? [{ name, cells: [before, now], change: now - before }] : []
      }),
    })),
  }
})

/** Products by the day of their latest price change, for the last three such days. */
boardSheets.set('adjusted', () => {
  const changes = [1, 4, 2].flatMap(type => productsOf(type as QuoteType)).map(product => ({ product, change: lastChange(product.quoted) }))
  // Days are numbers, so the Set leaves each day once and the subtraction puts the newest first.
  const days = [...new Set(changes.map(({ change }) => change.day))].sort((a, b) => b - a).slice(0, 3)
  return {
    title: '近期调价煤矿',
    columns: ['产品', '热值', '不含税', '含税'],
    groups: days.map(on => ({
      name: `${dateOf(on)} 执行`,
      rows: changes.filter(({ change }) => change.day === on).map(({ product }) => rowOf(product)),
    })),
  }
})

/** The day in the name keeps phones from showing an earlier day's picture from their cache. */
const pictureOf = (name: string) => visitor(() => answer(`quote-board/${name}-${marketDay()}.jpg`))

pictures.set('quote-board', (path) => {
  // From "quote-board/raw-20500.jpg" this takes "raw", so a board's key must not contain a hyphen
  // or slash. A key without a board gets the lump sheet. The day in the name is not read.
  const sheet = boardSheets.get(path.split('/')[1]!.split('-')[0]!) ?? boardSheets.get('lump')!
  return drawSheet(sheet(), dateOf(marketDay()))
})

get('/quote_picture/lump/get_quote_picture', pictureOf('lump'))
get('/quote_picture/raw_coal/get_quote_picture', pictureOf('raw'))
get('/quote_picture/price_index/get_quote_picture', pictureOf('pit'))
get('/quote_picture/raw_coal/get_xj_quote_picture', pictureOf('xinjiang'))
get('/quote_picture/seed/get_quote_picture', pictureOf('seed'))
get('/quote_picture/logistics_route/get_quote_picture', pictureOf('freight'))
get('/quote_picture/quate_outsource/get_quote_picture', pictureOf('shenhua'))
get('/coal_picture/get_quote_port_picture', pictureOf('port'))
get('/quote_picture/get_quote_picture', pictureOf('lump'))
get('/quote_picture/factory_execute_time', pictureOf('adjusted'))
