import { expect, it } from 'vitest'
import { createRecord } from './record'

type Outcome = string | null | { refused: string } | Error

/** A record that is asked for again and again; each answer takes its time. */
async function readInTurn(...outcomes: [ms: number, outcome: Outcome][]) {
  const left = [...outcomes]
  const record = createRecord<string>(async () => {
    const [ms, outcome] = left.shift()!
    await new Promise(resolve => setTimeout(resolve, ms))
    if (outcome instanceof Error)
      throw outcome
    return typeof outcome === 'object' && outcome ? { ok: false, msg: outcome.refused, data: null } : { ok: true, msg: '', data: outcome }
  })
  await Promise.allSettled(outcomes.map((_, place) => place ? record.refresh() : record.load()))
  return record
}

const lost = new Error('no answer')

it.each<[string, [number, Outcome][], object]>([
  ['shows what came', [[0, 'order']], { value: 'order', state: 'there' }],
  ['offers another try when nothing came', [[0, lost]], { value: undefined, state: 'failed' }],
  ['keeps what is shown when reading again fails', [[0, 'order'], [5, lost]], { value: 'order', state: 'there' }],
  ['lets the newest answer win', [[20, 'old'], [0, 'new']], { value: 'new', state: 'there' }],
  ['takes away what is gone since', [[0, 'order'], [5, null]], { value: undefined, state: 'gone', reason: '' }],
  ['gives the reason of a refusal', [[0, { refused: '订单不属于您' }]], { value: undefined, state: 'gone', reason: '订单不属于您' }],
])('%s', async (_, outcomes, expected) => {
  expect(await readInTurn(...outcomes)).toMatchObject(expected)
})
