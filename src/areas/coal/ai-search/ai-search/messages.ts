import type { AgentCard } from '@/api/agent'

/** A question or an answer, also as it is stored. */
export interface AgentMessage {
  id: string
  role: 'user' | 'assistant'
  /** Of an answer under way: what is written so far. */
  content: string
  state: 'loading' | 'answer' | 'completed' | 'error'
  /** What the assistant does before the first words come. */
  progress: string
  errorText: string
  cards: AgentCard[]
  /** Stars, 0 until the answer is rated. */
  feedbackScore: number
  /** The back end's id of the answer; without one it can't be rated. */
  answerId?: string
  /** Received and not yet written. */
  pendingContent?: string
  /** The answer ends once everything is written. */
  pendingCompletion?: boolean
}

/** A field that should hold a text: the assistant's records come from outside. */
export const textOf = (value: unknown): string => typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/** An answer that is still being written, without the marks that make lists, headings and bold words of it in the end. */
export const plainText = (markdown: string): string => markdown
  .replace(/^([ \t]*)[-*+](?:[ \t]+|$)/gm, '$1• ')
  .replace(/^#{1,6}(?:[ \t]+|$)/gm, '')
  .replace(/\*\*|\*$|`/g, '')

export function pairOf(question: string, place: number): [AgentMessage, AgentMessage] {
  const number = `${Date.now()}-${place}`
  const blank = { progress: '', errorText: '', cards: [], feedbackScore: 0 }
  return [
    { ...blank, id: `user-${number}`, role: 'user', content: question, state: 'completed' },
    { ...blank, id: `assistant-${number}`, role: 'assistant', content: '', state: 'loading', progress: '正在思考中...' },
  ]
}
