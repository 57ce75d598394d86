import { onScopeDispose, ref } from 'vue'
import type { Stop } from '@/platform'
import { startReading, toast } from '@/platform'
import { createRequestSequence } from '@/utils/request-guards'

type Work = (isLatest: () => boolean) => Promise<void>

/**
 * The loads of one thing that a board shows. Only the latest may write the screen, say that it failed or hold the mask;
 * `work` asks `isLatest` after each answer and stops when it is not.
 */
export function useLatestLoad({ masked = false } = {}) {
  const state = ref<'loading' | 'done' | 'failed'>('loading')
  const turns = createRequestSequence()
  let unmask: Stop | undefined

  function stop(): void {
    turns.invalidate()
    unmask?.()
    unmask = undefined
    state.value = 'done'
  }
  onScopeDispose(stop)

  let last: Work | undefined

  async function load(work: Work): Promise<void> {
    stop()
    last = work
    const turn = turns.next()
    const isLatest = () => turns.current(turn)
    state.value = 'loading'
    if (masked)
      unmask = startReading()
    try {
      await work(isLatest)
      if (isLatest())
        stop()
    }
    catch (error) {
      if (!isLatest())
        return
      stop()
      state.value = 'failed'
      console.warn('A board could not load', error)
      toast('数据加载失败')
    }
  }

  /** What failed last, once more. */
  const retry = () => last && load(last)

  return { state, load, retry, stop }
}
