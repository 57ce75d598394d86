import { filterAgentCards, resolveEntityTarget } from '@/api/agent'
import type { AgentCard } from '@/api/agent'
import { isPlainObject } from '@/api/event-stream'
import { addQuery } from '@/utils/url'
import { textOf } from './messages'

type Fields = Record<string, unknown>

/** The cards that the assistant sent with an answer. Anything else in the messages is ignored. */
export function buildCards(uiMessages: readonly unknown[]): AgentCard[] {
  return filterAgentCards(uiMessages.flatMap((message) => {
    const { components } = isPlainObject(message) && isPlainObject(message.updateComponents) ? message.updateComponents : {}
    return Array.isArray(components) ? components.flatMap(readCard) : []
  }))
}

function readCard(sent: unknown, place: number): AgentCard[] {
  if (!isPlainObject(sent) || typeof sent.component !== 'string')
    return []
  const { id, component: type, ...properties } = sent
  return [{ id: typeof id === 'string' ? id : `${type}-${place}`, type, properties }]
}

export const fieldsOf = ({ properties }: AgentCard): Fields => isPlainObject(properties) ? properties : {}

// ---- Lists of goods, mines, parks and stations

export interface CardRow {
  picture: string
  title: string
  detail: string
  price?: string
  /** Such as the production state of a mine. */
  status?: string
  /** The page that a tap opens; missing where there is none. */
  address?: string
}

const rowsShown = 6

const lists: Record<string, { title: string; field: string; row: (fields: Fields) => CardRow }> = {
  CoalProductList: {
    title: '匹配煤源',
    field: 'products',
    row: ({ id, title, subtitle, location, priceText, mainImageUrl }) => ({
      picture: textOf(mainImageUrl).trim(),
      title: textOf(title) || '煤炭商品',
      detail: textOf(subtitle) || textOf(location) || '产地待确认',
      price: textOf(priceText) || '询价',
      address: textOf(id) ? addQuery('/subPackages/mine-package/goods-details/goods-details', { id }) : undefined,
    }),
  },
  CoalEntityList: {
    title: '煤炭实体信息',
    field: 'entities',
    row: fields => ({
      picture: textOf(fields.mainImageUrl).trim(),
      title: textOf(fields.title) || '煤炭实体',
      detail: `${textOf(fields.type)} ${textOf(fields.location)}`,
      status: textOf(fields.status) || textOf(fields.produceStatus) || textOf(fields.businessStatus),
      address: entityAddress(fields),
    }),
  },
}

const entityPages = { entity: 'details', park: 'park-detail', station: 'station-detail' }

function entityAddress(fields: Fields): string | undefined {
  const target = resolveEntityTarget(fields)
  return target && addQuery(`/subPackages/mine-package/SearchCoal/${entityPages[target.page]}`, {
    coaltype: target.coalType,
    id: target.entityId,
    search: target.page === 'entity',
  })
}

/** The content of a card with a list; undefined for any other card. */
export function readList(card: AgentCard): { title: string; summary: string; rows: CardRow[] } | undefined {
  const list = lists[card.type]
  if (!list)
    return undefined
  const fields = fieldsOf(card)
  const rows = fields[list.field]
  return {
    title: textOf(fields.title) || list.title,
    summary: textOf(fields.summary),
    rows: Array.isArray(rows) ? rows.filter(isPlainObject).slice(0, rowsShown).map(list.row) : [],
  }
}

// ---- Links to pages of the app

const findCar = '/subPackages/package-four/find-car/index'
const joinUs = '/subPackages/mine-package/join-us/join-us'

const features: Record<string, string> = { find_car: findCar, find_vehicle: findCar, cooperation_consultation: joinUs }

/** The page that a link card opens, by its feature or by the path in its first action. Only the two pages above can be opened. */
export function featureAddress(card: AgentCard): string | undefined {
  const { feature, actions } = fieldsOf(card)
  const known = features[textOf(feature)]
  if (known)
    return known
  const first = Array.isArray(actions) ? actions.find(isPlainObject) : undefined
  const { event } = isPlainObject(first?.action) ? first.action : first ?? {}
  const context = isPlainObject(event) && isPlainObject(event.context) ? event.context : {}
  const path = textOf(context.path) || textOf(context.pagePath) || textOf(context.miniProgramPath)
  if (path === findCar)
    return findCar
  return path.includes('join-us/join-us') ? joinUs : undefined
}
