import { buyerUserApi } from '@/api/buyer-user'
import type { TrafficCamera } from '@/api/records/cameras'
import { useBusy } from '@/composables/useBusy'
import { readStored, toast } from '@/platform'

/** Tells the platform that something is wrong with a camera. */
export function useReport(camera: Partial<TrafficCamera>) {
  const { run } = useBusy()
  return () => run(async () => {
    const user = readStored('userInfo')
    const { ok, msg } = await buyerUserApi.addFeedback({
      content: `举报车流实况：${camera.title}`,
      user_id: user?.id,
      user_name: user?.name,
      phone: user?.phone,
      feedback_picture: '',
      feedback_video: '',
    })
    toast(ok ? '举报成功！' : msg)
  })
}
