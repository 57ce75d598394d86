import type { ApiResponse } from '@/api/types'
import { useSending } from './useSending'

interface Mark<Target> {
  on: (target: Target) => Promise<ApiResponse>
  off: (target: Target) => Promise<ApiResponse>
  isOn: (target: Target) => Promise<boolean>
  /** What the user reads once it is on, or off, where the back end didn't say so itself. */
  texts: [on: string, off: string]
}

/**
 * Sets a mark, such as a follow or a like, or takes it away. A refusal may only mean that it is so already, by a request
 * whose answer got lost or on another phone: what counts is what is true now.
 *
 *   const answer = await mark(shop, true)
 */
export function useMark<Target>({ on, off, isOn, texts }: Mark<Target>) {
  const set = useSending({ send: on, look: isOn, done: texts[0], loading: '' })
  const end = useSending({ send: off, look: async (target: Target) => !await isOn(target), done: texts[1], loading: '' })

  return async (target: Target, wanted: boolean): Promise<ApiResponse> => {
    const answer = await (wanted ? set : end)(target)
    const isSoAlready = !answer.ok && await isOn(target).then(isOn => isOn === wanted, () => false)
    return isSoAlready ? { ...answer, ok: true, msg: texts[wanted ? 0 : 1] } : answer
  }
}
