/*
 * Reports a camera through the general feedback, without picture or video. The camera's title in
 * the text is all that identifies it. A toast shows the result.
 */
import type { TrafficCamera } from '@/api/records/cameras'
import { useBusy } from '@/composables/useBusy'
import { useFeedback } from '@/composables/useFeedback'
import { toast } from '@/platform'

/** Returns a function that reports a problem with a camera. */
export function useReport(camera: Partial<TrafficCamera>) {
  const { run } = useBusy()
  const send = useFeedback()
  return () => run(async () => {
    const { ok, msg } = await send({ content: `举报车流实况：${camera.title}`, feedback_picture: '', feedback_video: '' })
    toast(ok ? '举报成功！' : msg)
  })
}
