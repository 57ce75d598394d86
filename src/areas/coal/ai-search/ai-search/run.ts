import { agentApi } from '@/api/agent'
import type { AgentStreamEvent } from '@/api/agent'
import { isPlainObject } from '@/api/event-stream'
import { buildCards } from './cards'
import type { AgentMessage } from './messages'
import { textOf } from './messages'

/** Milliseconds between two steps of writing. Each step adds two characters. */
const writingPause = 24

interface RunListeners {
  /** The back end has given the conversation an id of its own. */
  renamed(sessionId: string): void
  /** The answer is complete, has failed or was stopped. */
  ended(): void
}

export interface AgentRun {
  stop(): void
  /** Aborts without calling `ended`, for a page that closes. */
  drop(): void
}

/**
 * Sends one question and writes its answer step by step. Each run has its own request, timer and cards, so that late events
 * only change their own answer.
 */
export function startRun(question: string, sessionId: string, answer: AgentMessage, { renamed, ended }: RunListeners): AgentRun {
  const uiMessages: unknown[] = []
  let timer: ReturnType<typeof setTimeout> | undefined
  let isOver = false
  let isStopped = false

  function end() {
    clearTimeout(timer)
    answer.pendingContent = undefined
    answer.pendingCompletion = undefined
    if (isOver)
      return
    isOver = true
    ended()
  }

  function writeNext() {
    const rest = answer.pendingContent ?? ''
    const letters = Array.from(rest.slice(0, 4)).slice(0, 2).join('')
    answer.content += letters
    answer.pendingContent = rest.slice(letters.length)
    timer = letters ? setTimeout(writeNext, writingPause) : undefined
    if (!letters && answer.pendingCompletion)
      complete()
  }

  function write(text: string) {
    if (!text)
      return
    answer.pendingContent = (answer.pendingContent ?? '') + text
    answer.state = 'answer'
    if (!timer)
      writeNext()
  }

  function finish() {
    if (isOver)
      return
    if (answer.pendingContent)
      answer.pendingCompletion = true
    else
      complete()
  }

  function complete() {
    answer.content ||= '本次查询已完成。'
    answer.state = 'completed'
    answer.cards = buildCards(uiMessages)
    end()
  }

  /** An error may still arrive after the answer was complete. */
  function fail(reason: string) {
    if (isStopped || answer.state === 'error')
      return
    answer.state = 'error'
    answer.errorText = reason || '网络异常，请稍后重试。'
    answer.content ||= 'Mavvi暂时无法完成回答。'
    end()
  }

  function handleEvent({ event, data }: AgentStreamEvent) {
    if (event === 'RUN_ERROR' || event === 'error')
      return fail(textOf(data.message) || 'Mavvi暂时无法完成回答')
    if (isOver)
      return
    switch (event) {
      case 'RUN_STARTED':
        answer.answerId = textOf(data.answerId) || answer.answerId
        answer.progress = '正在分析您的问题...'
        if (textOf(data.threadId))
          renamed(textOf(data.threadId))
        break
      case 'TOOL_CALL_START':
        answer.progress = `正在查询：${textOf(data.toolCallName) || '相关信息'}...`
        break
      case 'TOOL_CALL_END':
      case 'TOOL_CALL_RESULT':
        answer.progress = '查询完成，正在整理答案...'
        break
      case 'TEXT_MESSAGE_CONTENT':
        write(textOf(data.delta))
        break
      case 'CUSTOM':
        if (data.name === 'a2ui.ui' && isPlainObject(data.value) && Array.isArray(data.value.a2uiMessages))
          uiMessages.push(...data.value.a2uiMessages)
        break
      case 'RUN_FINISHED':
      case 'completed':
        answer.answerId = textOf(data.answerId) || answer.answerId
        if (answer.state === 'loading')
          write(resultText(data.result))
        finish()
    }
  }

  const request = agentApi.execute({ message: question, sessionId, frontendProtocol: 'a2ui', frontendMode: 'stream' }, {
    onEvent: handleEvent,
    onComplete: finish,
    onError: error => fail(error.message),
  })

  function drop() {
    isStopped = true
    isOver = true
    request.abort()
    clearTimeout(timer)
  }

  return {
    drop,
    stop() {
      if (isOver)
        return
      drop()
      answer.pendingContent = undefined
      answer.pendingCompletion = undefined
      answer.content ||= '已停止本次回答。'
      answer.state = 'completed'
      ended()
    },
  }
}

/** The text of an answer that came only as a final result, without any text events. */
function resultText(result: unknown): string {
  const answer = isPlainObject(result) && isPlainObject(result.answer) ? result.answer : {}
  const recommendation = textOf(answer.recommendation)
  return [textOf(answer.summary), recommendation && `建议：${recommendation}`].filter(Boolean).join('\n\n')
}
