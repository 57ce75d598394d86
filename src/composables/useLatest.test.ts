import { expect, it } from 'vitest'
import { useLatest } from './useLatest'

it('keeps the response to the latest request, however late the others arrive', async () => {
  const { value, loading, load, set } = useLatest<string>()
  const loads = [
    load(() => new Promise((_, reject) => setTimeout(reject, 30, new Error('网络错误')))),
    load(() => new Promise(resolve => setTimeout(resolve, 20, '神'))),
    load(() => new Promise(resolve => setTimeout(resolve, 10, '神木'))),
  ]
  expect(await Promise.all(loads)).toEqual([false, false, true])
  expect([value.value, loading.value]).toEqual(['神木', false])

  const late = load(async () => '榆林')
  set('东胜')
  expect([await late, value.value, loading.value]).toEqual([false, '东胜', false])

  await expect(load(() => Promise.reject(new Error('网络错误')))).rejects.toThrow('网络错误')
  expect([await load(async () => undefined), value.value, loading.value]).toEqual([false, '东胜', false])
})
