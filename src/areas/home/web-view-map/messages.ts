import type { CoalSourceWord } from '@/api/records/coal-sources'
import type { Id } from '@/api/types'
import type { Destination } from '@/utils/places/map-apps'

/** The argument of the map's function `receiveLocation`: a position in degrees (GCJ-02), or the reason why there is none. */
export type LocationReply = { success: true; longitude: number; latitude: number } | { success: false; error: string }

export type MapPageMessage
  = | { type: 'navigateBack' | 'getCurrentLocation' }
    | { type: 'locationMap'; place: Destination }
    | { type: 'source'; kind: CoalSourceWord; id: Id }
    | { type: 'navigateToGoodsDetails'; id: Id }

const kinds: Record<string, CoalSourceWord> = { 煤矿: '煤矿', 园区: '园区', 站台: '集运站' }

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
const isId = (value: unknown): value is Id => typeof value === 'number' || typeof value === 'string' && value !== ''

/** A web page can post anything. Gives undefined for messages that the app doesn't know or can't use. */
export function readMapMessage(message: unknown): MapPageMessage | undefined {
  if (!isRecord(message))
    return undefined
  const { type, id, detailed_id } = message
  if (type === 'navigateBack' || type === 'getCurrentLocation')
    return { type }
  if (type === 'navigateToGoodsDetails')
    return isId(id) ? { type, id } : undefined
  if (type === 'locationMap') {
    const { latitude, longitude, name } = isRecord(message.payload) ? message.payload : message
    const place = { latitude: Number(latitude || Number.NaN), longitude: Number(longitude || Number.NaN), name: String(name ?? '') }
    return Number.isFinite(place.latitude) && Number.isFinite(place.longitude) ? { type, place } : undefined
  }
  const kind = typeof type === 'string' && Object.hasOwn(kinds, type) ? kinds[type] : undefined
  return kind && isId(detailed_id) ? { type: 'source', kind, id: detailed_id } : undefined
}
