import { beforeEach, expect, it, vi } from 'vitest'
import { useRemoteToggle } from './useRemoteToggle'

vi.mock('./useChanging', () => ({ useChanging: ({ send }: { send: unknown }) => send }))
vi.mock('@/platform', () => ({ HandledError: class extends Error {} }))

/** The requests to the back end, and functions that answer them in turn. */
const asked: string[] = []
const answers: ((ok?: boolean) => void)[] = []
const held = new Set<number>()
const ask = (text: string) => ({ id }: { id: number }) => new Promise<{ ok: boolean; msg: string; data: unknown }>((resolve, fail) => {
  asked.push(`${text} ${id}`)
  answers.push((ok) => {
    if (ok === undefined)
      return fail(new Error('no answer'))
    if (ok)
      held[text === 'on' ? 'add' : 'delete'](id)
    resolve({ ok, msg: '', data: '' })
  })
})
const mark = useRemoteToggle({ on: ask('on'), off: ask('off'), isOn: async ({ id }) => held.has(id), texts: ['好', '好'] })
const answer = async (ok?: boolean) => {
  answers.shift()!(ok)
  await new Promise(resolve => setTimeout(resolve))
}

beforeEach(() => [asked, answers].forEach(list => list.length = 0))

it('carries out taps on several records side by side, those on one in their order, and a double tap once', async () => {
  const shown: boolean[] = []
  const show = (isOn: boolean) => void shown.push(isOn)
  const done = [mark({ id: 1 }, true, show), mark({ id: 2 }, true)]
  await expect(mark({ id: 2 }, true)).rejects.toThrow()
  done.push(mark({ id: 1 }, false, show))
  expect([asked, shown]).toEqual([['on 1', 'on 2'], [true, false]])
  await answer(true)
  await answer(true)
  expect(asked).toEqual(['on 1', 'on 2', 'off 1'])
  await answer(true)
  expect((await Promise.all(done)).map(({ ok }) => ok)).toEqual([true, true, true])
  expect([shown, [...held]]).toEqual([[true, false, false], [2]])
})

it('shows what is true after a refusal, which may mean that it was so already', async () => {
  const shown: boolean[] = []
  const set = async (id: number) => {
    const done = mark({ id }, true, isOn => shown.push(isOn))
    await answer(false)
    return (await done).ok
  }
  expect([await set(2), await set(3), shown]).toEqual([true, false, [true, true, true, false]])
})

it('shows what was true before where two taps brought no answer', async () => {
  const shown: boolean[] = []
  const done = [true, false].map(wanted => mark({ id: 4 }, wanted, isOn => shown.push(isOn)))
  const ends = Promise.allSettled(done)
  await answer()
  await answer()
  expect([(await ends).map(({ status }) => status), shown]).toEqual([['rejected', 'rejected'], [true, false, false]])
})
