import { collection } from './records'

/** A fault for the next calls to a path, set at /control. */
export interface Fault {
  id: number | string
  path: string
  /** The call waits until this fault is removed. */
  hold?: boolean
  /** Milliseconds before the call is handled. */
  slow?: number
  /** The call is refused with this message. */
  refuse?: string
  /** The call fails with this HTTP status. */
  status?: number
  /** The call takes effect, but its response breaks off. */
  lose?: boolean
  times: number
}

export const faults = collection<Fault>('faults')

/** Sends the headers and breaks off in the body: a browser may silently repeat a request that got no response at all. */
const brokenOff = () => new Response(new ReadableStream({
  async pull(stream) {
    stream.enqueue(new TextEncoder().encode('{"ok":'))
    await new Promise(resolve => setTimeout(resolve, 50))
    stream.error('An answer is lost, as asked at /control.')
  },
}), { headers: { 'content-type': 'application/json' } })

export async function injectFault(path: string, run: () => Promise<Response>): Promise<Response> {
  const next = faults.find(one => one.path === path && one.times > 0)
  if (!next)
    return run()
  next.times--
  while (next.hold && faults.get(next.id)) // a reset removes it, too
    await new Promise(resolve => setTimeout(resolve, 10))
  if (next.times <= 0)
    faults.remove(next.id)
  if (next.slow)
    await new Promise(resolve => setTimeout(resolve, next.slow))
  if (next.refuse)
    return Response.json({ ok: false, msg: next.refuse, data: null })
  if (next.status)
    return Response.json({ ok: false, msg: '', data: null }, { status: next.status })
  const response = await run()
  return next.lose ? brokenOff() : response
}
