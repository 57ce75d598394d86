import { onUnmounted, ref, shallowRef } from 'vue'
import { membershipApi } from '@/api/membership'
import { failureText } from '@/blocks/pages/failure-text'
import { normalizeVipPlans } from '@/utils/membership'
import { createRequestSequence, unwrapOkData } from '@/utils/request-guards'
import type { VipInfo } from './plan-cards'

/** What can be bought now. While it is read again, the plans stay where they are. */
export function useOffer() {
  const vipInfo = shallowRef<VipInfo>({ list: [] })
  const isLoading = ref(false)
  const failure = ref('')
  const loads = createRequestSequence()
  onUnmounted(loads.invalidate)

  async function load(): Promise<void> {
    const turn = loads.next()
    isLoading.value = true
    failure.value = ''
    try {
      const [plans, activity] = await Promise.all([
        membershipApi.getMembershipPlans(),
        membershipApi.getActivityList().then((answer) => {
          // A pending order can be paid before the plans are there.
          if (loads.current(turn) && answer.ok && answer.data)
            vipInfo.value = { ...answer.data, list: vipInfo.value.list }
          return answer
        }),
      ])
      if (!plans.ok)
        throw new Error(plans.msg || '会员配置加载失败')
      const list = normalizeVipPlans(unwrapOkData(plans))
      if (loads.current(turn))
        vipInfo.value = { ...unwrapOkData(activity), list }
    }
    catch (error) {
      if (!loads.current(turn))
        return
      vipInfo.value = { ...vipInfo.value, list: [] }
      failure.value = failureText(error)
    }
    finally {
      if (loads.current(turn))
        isLoading.value = false
    }
  }

  return { vipInfo, isLoading, failure, load }
}
