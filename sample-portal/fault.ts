import { collection } from './records'

/** What the next answers to a path suffer; set at /control. */
export interface Fault {
  id: number | string
  path: string
  /** Not heard before this is forgotten. */
  hold?: boolean
  /** Milliseconds before the call is heard. */
  slow?: number
  /** Not done, for this reason. */
  refuse?: string
  /** Not done, with this HTTP status. */
  status?: number
  /** Done, but the answer breaks off on its way. */
  lose?: boolean
  times: number
}

export const faults = collection<Fault>('faults')

/** The headers arrive, the rest doesn't: a browser would quietly send a call again that got no answer at all. */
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
  while (next.hold && faults.get(next.id)) // a reset lets it go, too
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
