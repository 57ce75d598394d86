import { expect, it, vi } from 'vitest'
import { useUserQueries } from './useUserQueries'

const phone = vi.hoisted(() => ({ user: '' }))
vi.mock('@/platform', () => ({ currentAccount: () => phone.user }))

it('keeps the newest answers of one user, and none of another company', async () => {
  const waiting: ((orders: number) => void)[] = []
  const { answers, ask } = useUserQueries({ orders: () => new Promise<number>(answer => waiting.push(answer)) })
  await ask()
  expect(waiting).toHaveLength(0) // nobody is signed in

  phone.user = '1 7'
  const asked = [ask(), ask()]
  waiting[1]!(5)
  waiting[0]!(9)
  await Promise.all(asked)
  expect(answers).toEqual({ orders: 5 })

  const late = ask()
  phone.user = '1 8'
  const next = ask()
  expect(answers).toEqual({})
  waiting[2]!(7)
  await late
  expect(answers).toEqual({})
  waiting[3]!(1)
  await next
  expect(answers).toEqual({ orders: 1 })
})
