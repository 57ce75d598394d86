import { readJsonOrText } from './json'

export interface StreamEvent {
  /** "message" when the stream names none. */
  event: string
  /** The event's data. If it isn't a record, it is in the field `value`. */
  data: Record<string, unknown>
}

export const isPlainObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Reads server-sent events out of a stream, wherever its chunks are cut. */
export class SseParser {
  private readonly decoder = new TextDecoder()
  private buffer = ''

  constructor(private readonly onEvent: (event: StreamEvent) => void) {}

  push(chunk: Uint8Array): void {
    this.buffer += this.decoder.decode(chunk, { stream: true })
    // A CR at the end may be the first half of a line break, so it waits for the next chunk.
    const half = this.buffer.endsWith('\r') ? '\r' : ''
    const blocks = readLineBreaks(this.buffer.slice(0, this.buffer.length - half.length)).split('\n\n')
    this.buffer = blocks.pop() + half
    blocks.forEach(block => this.dispatch(block))
  }

  /** To be called at the end of the stream, since the last block may have no blank line after it. */
  flush(): void {
    const block = readLineBreaks(this.buffer + this.decoder.decode())
    this.buffer = ''
    this.dispatch(block)
  }

  private dispatch(block: string): void {
    const lines = block.split('\n')
    const name = lines.find(line => line.startsWith('event:'))?.slice(6).trim() || 'message'
    const text = lines.filter(line => line.startsWith('data:')).map(line => line.slice(5).replace(/^ /, '')).join('\n')
    if (text && text !== '[DONE]')
      this.onEvent(readEvent(name, text))
    const refusal = text ? undefined : readJsonOrText(block) // the back end may refuse the request instead of sending events
    if (isPlainObject(refusal) && refusal.ok === false)
      this.onEvent({ event: 'error', data: { message: refusal.msg } })
  }
}

const readLineBreaks = (text: string) => text.replace(/\r\n?/g, '\n')

function readEvent(event: string, text: string): StreamEvent {
  const value = readJsonOrText(text)
  if (!isPlainObject(value))
    return { event, data: { value } }
  return typeof value.event === 'string' && isPlainObject(value.data) ? { event: value.event, data: value.data } : { event, data: value }
}

/** Returns the part of `body` that the chunks didn't contain. A stream may end with the whole body, or repeat its last chunk. */
export function unseenPart(chunks: readonly Uint8Array[], body: Uint8Array): Uint8Array {
  const seen = new Uint8Array(chunks.reduce((length, chunk) => length + chunk.length, 0))
  chunks.reduce((offset, chunk) => {
    seen.set(chunk, offset)
    return offset + chunk.length
  }, 0)
  const repeats = (part: Uint8Array, whole: Uint8Array, from: number) => from >= 0 && part.every((byte, i) => byte === whole[from + i])
  if (repeats(body, seen, seen.length - body.length))
    return new Uint8Array()
  return repeats(seen, body, 0) ? body.subarray(seen.length) : body
}
