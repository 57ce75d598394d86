import { computed, onUnmounted, ref, shallowRef } from 'vue'
import { readStored, signedInUser, whenStored, writeDraft, writeStored } from '@/platform'
import { dedupeKeywords } from '@/utils/text'
import type { AgentMessage } from './messages'
import { createMessagePair } from './messages'
import type { AgentRun } from './run'
import { startRun } from './run'

interface AgentConversationRecord { sessionId: string; messages: AgentMessage[] }

declare module '@/platform/storage' {
  interface StoredValues {
    /** The last conversation with the assistant. The key ends with the user's id, or with "anonymous" for guests. */
    [key: `tvq-agent-conversation:${string}`]: AgentConversationRecord
  }
}

const historyLength = 10
const messagesKept = 30
const lettersKept = 6000
const cardsKept = 8

const newSessionId = () => `tvq-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}`

/** Questions and answers. Only one question is answered at a time, and opening the page starts a new conversation. */
export function useConversation() {
  const messages = ref<AgentMessage[]>([])
  const run = shallowRef<AgentRun>()
  const isBusy = computed(() => run.value !== undefined)
  let sessionId = ''
  let owner = signedInUser()

  /** Stores nothing after the user has signed out: somebody else may use the phone then. */
  function save() {
    if (owner && !signedInUser())
      return
    owner = signedInUser()
    writeDraft(`tvq-agent-conversation:${owner || 'anonymous'}`, {
      sessionId,
      messages: messages.value.slice(-messagesKept).map(message => ({
        ...message,
        content: message.content.slice(0, lettersKept),
        cards: message.cards.slice(0, cardsKept),
      })),
    })
  }

  function begin() {
    if (isBusy.value)
      return
    sessionId = newSessionId()
    messages.value = []
    save()
  }
  begin()

  // ---- History, shared with the search for goods

  const history = ref<string[]>([])
  function readHistory() {
    const stored = readStored('sousuo')
    history.value = dedupeKeywords(Array.isArray(stored) ? stored : []).slice(0, historyLength)
  }
  readHistory()
  whenStored('sousuo', readHistory)

  const keepInHistory = (question: string) =>
    writeStored('sousuo', [question, ...history.value.filter(entry => entry !== question)].slice(0, historyLength))

  // ---- Asking

  function ask(text: string) {
    const question = text.trim()
    if (isBusy.value || !question)
      return
    keepInHistory(question)
    messages.value.push(...createMessagePair(question, messages.value.length))
    run.value = startRun(question, sessionId, messages.value.at(-1)!, {
      renamed: id => sessionId = id,
      ended() {
        run.value = undefined
        save()
      },
    })
  }

  onUnmounted(() => run.value?.drop())

  return { messages, history, isBusy, begin, ask, save, stop: () => run.value?.stop() }
}
