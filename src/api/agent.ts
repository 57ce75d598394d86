import { client } from './client'
import { isPlainObject, SseParser, unseenPart } from './event-stream'
import type { StreamEvent } from './event-stream'
import { RequestError } from './request-transport'
import type { StreamHandle } from './request-transport'
import { defineService } from './service'
import type { ApiResponse, Id } from './types'

export type AgentStreamEvent = StreamEvent

export interface AgentExecuteRequest {
  message: string
  /** The id of the conversation. */
  sessionId: string
  frontendProtocol: 'a2ui'
  frontendMode: 'stream'
}

export interface AgentHandlers {
  onEvent(event: AgentStreamEvent): void
  /** Comes after the last event. */
  onComplete(): void
  onError(error: Error): void
}

export interface AgentFeedback {
  /** Stars, 1 to 5. */
  score: number
  reasonCode?: 'INACCURATE' | 'INCOMPLETE' | 'IRRELEVANT' | 'UNCLEAR' | 'OTHER'
  comment?: string
}

/** The assistant that answers questions about coal. */
export const agentApi = defineService(client, {
  /** Passes on the events of the answer while they arrive. After `abort`, more events may arrive, which the caller must ignore. */
  execute: client => (request: AgentExecuteRequest, { onEvent, onComplete, onError }: AgentHandlers): StreamHandle => {
    const parser = new SseParser(onEvent)
    const chunks: Uint8Array[] = []
    return client.stream(`/api/agent/execute?sessionId=${encodeURIComponent(request.sessionId)}`, request, {
      onChunk(chunk) {
        chunks.push(chunk)
        parser.push(chunk)
      },
      onComplete(body) {
        if (body)
          parser.push(unseenPart(chunks, body))
        parser.flush()
        onComplete()
      },
      onError: error => onError(error instanceof RequestError && error.status ? error : new Error('Mavvi请求失败', { cause: error })),
    }, { 'Accept': 'text/event-stream', 'content-type': 'application/json' })
  },

  submitFeedback: client => async (answerId: Id, feedback: AgentFeedback): Promise<unknown> => {
    const answer = await client.put<ApiResponse<unknown>>(`/api/agent/answers/${encodeURIComponent(answerId)}/feedback`, feedback)
    if (!answer.ok || !answer.data)
      throw new Error(answer.msg || '评分提交失败')
    return answer.data
  },
})

export interface EntityTarget {
  page: 'entity' | 'park' | 'station'
  entityId: string
  coalType: '煤厂' | '煤矿' | '园区' | '集运站'
}

/** The page for each word that an entity's type may contain. The first match counts. */
const entityPages: [word: string, page: EntityTarget['page'], coalType: EntityTarget['coalType']][] = [
  ['煤厂', 'entity', '煤厂'],
  ['煤矿', 'entity', '煤矿'],
  ['园区', 'park', '园区'],
  ['集运站', 'station', '集运站'],
  ['站台', 'station', '集运站'],
]

/** The page about a mine, plant, park or station that an answer names, if there is one. */
export function resolveEntityTarget(entity: unknown): EntityTarget | undefined {
  const { id, type } = isPlainObject(entity) ? entity : {}
  const entityId = typeof id === 'string' || typeof id === 'number' ? String(id).trim() : ''
  const found = typeof type === 'string' && entityPages.find(([word]) => type.includes(word))
  return entityId && found ? { page: found[1], entityId, coalType: found[2] } : undefined
}

/** A card under an answer. */
export interface ResultCard {
  id: string
  type: string
  properties?: unknown
}

const cardLists = new Map([['CoalProductList', 'products'], ['CoalEntityList', 'entities']])

export type { ResultCard as AgentCard }

/** The cards that have something to show. */
export function filterResultCards<Card extends ResultCard>(cards: readonly Card[]): Card[] {
  return cards.filter(({ type, properties }) => {
    const list = cardLists.get(type)
    const rows = list && isPlainObject(properties) ? properties[list] : undefined
    return type === 'NavigationGuideCard' || (Array.isArray(rows) && rows.some(row => isPlainObject(row) && Object.keys(row).length > 0))
  })
}

export { filterResultCards as filterAgentCards }
