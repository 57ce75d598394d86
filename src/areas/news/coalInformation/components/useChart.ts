import { onUnmounted, ref, shallowRef } from 'vue'
import { createRequestSequence } from '@/utils/request-guards'

export type ChartStatus = 'loading' | 'success' | 'empty' | 'error'

/** What a chart shows and how its loading stands; the latest load counts. */
export function useChart<Content>(read: (isLatest: () => boolean) => Promise<Content | undefined>, hasData: (content: Content) => boolean) {
  const content = shallowRef<Content>()
  const status = ref<ChartStatus>('loading')
  const message = ref('')
  const turns = createRequestSequence()

  async function load() {
    const own = turns.next()
    const isLatest = () => turns.current(own)
    status.value = 'loading'
    try {
      const found = await read(isLatest)
      if (!isLatest())
        return
      content.value = found
      status.value = found && hasData(found) ? 'success' : 'empty'
    }
    catch (error) {
      if (!isLatest())
        return
      status.value = 'error'
      message.value = error instanceof Error && /\p{Script=Han}/u.test(error.message) ? error.message : '数据加载失败，请稍后重试'
    }
  }

  onUnmounted(turns.invalidate)
  return { content, status, message, load }
}
