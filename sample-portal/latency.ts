import { createHash } from 'node:crypto'
import process from 'node:process'
import { setTimeout } from 'node:timers/promises'
import { worldName } from './records'

const counts = new Map<string, number>()

/**
 * `LATE=1 npm run journeys`: responses take 0.2 to 1.5 s, as a real back end's do, and may arrive in another order than the
 * requests. The same value of `LATE` mostly gives the same delays again, so that a failure can be repeated.
 */
export async function latency(request: Request, answer: () => Promise<Response>): Promise<Response> {
  if (!process.env.LATE)
    return answer()
  const { pathname, search } = new URL(request.url)
  const call = `${pathname}${search} ${await request.clone().text()}`
  const count = (counts.get(worldName() + call) ?? 0) + 1
  counts.set(worldName() + call, count)
  const wait = 200 + createHash('md5').update(`${process.env.LATE} ${call} ${count}`).digest().readUInt32BE() % 1301
  await setTimeout(wait * 0.8)
  const response = await answer()
  await setTimeout(wait * 0.2)
  return response
}
