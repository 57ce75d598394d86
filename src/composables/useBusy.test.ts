import { expect, it, vi } from 'vitest'
import { useBusy } from './useBusy'

it('sends once for two taps, and is free again after a failure', async () => {
  const { busy, run } = useBusy()
  const send = vi.fn(async () => Promise.reject(new Error('没有网络')))
  const first = run(send)
  expect(busy.value).toBe(true)
  expect(await run(send)).toBeUndefined()
  await expect(first).rejects.toThrow('没有网络')
  expect(send).toHaveBeenCalledOnce()
  expect(busy.value).toBe(false)
  expect(await run(() => 'sent')).toBe('sent')
})
