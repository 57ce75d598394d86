import type { AgentCard } from '@/api/agent'

/** A question or an answer, on the page and in storage. */
export interface AgentMessage {
  id: string
  role: 'user' | 'assistant'
  /** For an answer in progress: the text shown so far. */
  content: string
  state: 'loading' | 'answer' | 'completed' | 'error'
  /** What the assistant is doing, shown until the first words arrive. */
  progress: string
  errorText: string
  cards: AgentCard[]
  /** Stars, 0 until the answer is rated. */
  feedbackScore: number
  /** The back end's id of the answer; without one it can't be rated. */
  answerId?: string
  /** Text that was received but isn't shown yet. */
  pendingContent?: string
  /** The back end has finished: the answer is complete once all its text is shown. */
  pendingCompletion?: boolean
}

/** Reads a text or a number. The assistant's data isn't validated, so anything else becomes an empty text. */
export const textOf = (value: unknown): string => typeof value === 'string' || typeof value === 'number' ? String(value) : ''

/**
 * For an answer that is still being written: shows list items with bullets, and removes the marks of headings, bold words and
 * code. Markdown is only rendered once the answer has ended.
 */
export const plainText = (markdown: string): string => markdown
  .replace(/^([ \t]*)[-*+](?:[ \t]+|$)/gm, '$1• ')
  .replace(/^#{1,6}(?:[ \t]+|$)/gm, '')
  .replace(/\*\*|\*$|`/g, '')

export function createMessagePair(question: string, place: number): [AgentMessage, AgentMessage] {
  const number = `${Date.now()}-${place}`
  const blank = { progress: '', errorText: '', cards: [], feedbackScore: 0 }
  return [
    { ...blank, id: `user-${number}`, role: 'user', content: question, state: 'completed' },
    { ...blank, id: `assistant-${number}`, role: 'assistant', content: '', state: 'loading', progress: '正在思考中...' },
  ]
}
