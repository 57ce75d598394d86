import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useChangeConfirmation } from './useChangeConfirmation'

/** What the user reads, the user's answers in turn, and what happens while a question is open. */
const phone = vi.hoisted(() => ({ seen: [] as string[], answers: [] as string[], meanwhile: () => {} }))
vi.mock('@/platform', () => ({
  ask: async ({ text }: { text: string }) => {
    phone.seen.push(text)
    phone.meanwhile()
    return phone.answers.shift()
  },
  HandledError: class extends Error {},
  abortIfPageLeft: (work: unknown) => work,
  withMask: (_: string, work: () => unknown) => work(),
}))

interface Plan { price?: number; tons: number }

it('tells once what has changed since the user first saw it, although the page has loaded its data again', async () => {
  const shown = ref<Plan>()
  let now: Plan = { tons: 300 }
  const confirmChanges = useChangeConfirmation({
    shown: () => shown.value,
    read: async () => now,
    figures: ({ price, tons }) => [{ label: '单价', text: price ? `¥${price}` : '-' }, { label: '数量', text: String(tons), unit: '吨' }],
  })
  const change = async (plan: Plan) => {
    shown.value = now = plan
    await Promise.resolve()
  }
  await change(now)
  await confirmChanges() // a price that is missing before and after is no change

  await change({ price: 615, tons: 300 })
  phone.answers = ['no']
  await expect(confirmChanges()).rejects.toThrow()
  await confirmChanges()
  expect(phone.seen).toEqual(['单价：- → ¥615'])

  await change({ price: 1665.5, tons: 300 })
  phone.seen = []
  phone.answers = ['yes', 'yes']
  phone.meanwhile = () => now = { price: 1665.5, tons: 200 }
  await confirmChanges()
  expect(phone.seen).toEqual(['单价：¥615 → ¥1,665.5', '数量：300吨 → 200吨'])
})
