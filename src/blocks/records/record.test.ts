import { expect, it } from 'vitest'
import { createRecord } from './record'

type Outcome = string | null | { refused: string } | Error

/** Loads a record once for each outcome, which arrives after the given time, in ms. */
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
  ['shows what has loaded', [[0, 'order']], { value: 'order', state: 'ready' }],
  ['lets the user retry after a failure', [[0, lost]], { value: undefined, state: 'failed' }],
  ['keeps what is shown when reading again fails', [[0, 'order'], [5, lost]], { value: 'order', state: 'ready', error: lost }],
  ['lets the newest answer win', [[20, 'old'], [0, 'new']], { value: 'new', state: 'ready', error: undefined }],
  ['removes what has been deleted since', [[0, 'order'], [5, null]], { value: undefined, state: 'gone', reason: '' }],
  ['keeps what is shown when it is refused the second time', [[0, 'order'], [5, { refused: '系统繁忙' }]], { value: 'order', state: 'ready' }],
  ['lets the user retry after a refusal without a reason', [[0, { refused: '' }]], { value: undefined, state: 'failed' }],
  ['gives the reason of a refusal', [[0, { refused: '订单不属于您' }]], { value: undefined, state: 'gone', reason: '订单不属于您' }],
])('%s', async (_, outcomes, expected) => {
  expect(await readInTurn(...outcomes)).toMatchObject(expected)
})

it.each<[string, boolean, Record<string, Outcome>, object[]]>([
  ['shows nothing of the choice before', false, { 周: 'week', 月: 'month' }, [{ value: undefined, state: 'loading' }, { value: 'month', state: 'ready' }]],
  ['leaves it until the new one has come', true, { 周: 'week', 月: 'month' }, [{ value: 'week', isFetching: true }, { value: 'month', isFetching: false }]],
  ['says that the new one has failed', false, { 周: 'week', 月: lost }, [{ state: 'loading' }, { value: undefined, state: 'failed' }]],
  ['says so beside what stays', true, { 周: 'week', 月: lost }, [{ value: 'week' }, { value: 'week', state: 'failed' }]],
])('after another choice %s', async (_, keepPrevious, outcomes, expected) => {
  let choice = '周'
  const record = createRecord<string>(async () => {
    const outcome = outcomes[choice]
    await new Promise(resolve => setTimeout(resolve, choice === '周' ? 20 : 5))
    if (outcome instanceof Error)
      throw outcome
    return outcome as string
  })
  await record.load()
  const late = record.refresh() // still pending when the user makes another choice
  choice = '月'
  const read = record.choose(keepPrevious).catch(() => {})
  expect(record).toMatchObject(expected[0]!)
  await read
  await late
  expect(record).toMatchObject(expected[1]!)
})

it('forgets what is shown and what is pending, until it is loaded again', async () => {
  const record = createRecord<string>(async () => 'account')
  await record.load()
  const late = record.refresh()
  record.forget()
  await late
  expect(record).toMatchObject({ value: undefined, state: 'loading' })
  await record.refresh()
  expect(record).toMatchObject({ value: 'account', state: 'ready' })
})
