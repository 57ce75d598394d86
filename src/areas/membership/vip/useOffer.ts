import { computed } from 'vue'
import { membershipApi } from '@/api/membership'
import { failureText } from '@/blocks/pages/failure-text'
import { useRecord } from '@/blocks/records/useRecord'
import { HandledError } from '@/platform'
import { normalizeVipPlans } from '@/utils/membership'
import { unwrapOkData } from '@/utils/request-guards'
import type { VipInfo } from './plan-cards'

/** The page shows the reason itself, so the app can ignore this error. */
function fail(error: unknown): never {
  throw new HandledError(failureText(error))
}

/** The plans on sale and the pending order. */
export function useOffer() {
  const plans = useRecord(() => membershipApi.getMembershipPlans().then(answer => normalizeVipPlans(unwrapOkData(answer, '会员配置加载失败'))).catch(fail))
  /** A pending order can be paid before the plans are loaded. New purchases have to wait until it is known whether there is one. */
  const activity = useRecord(() => membershipApi.getActivityList().then(answer => unwrapOkData(answer, '会员配置加载失败')).catch(fail))

  const isLoading = computed(() => plans.isFetching || activity.isFetching)
  const error = computed(() => plans.error ?? activity.error)
  return {
    vipInfo: computed((): VipInfo => ({ ...activity.value, list: (!error.value && activity.value && plans.value) || [] })),
    isLoading,
    failure: computed(() => isLoading.value ? '' : error.value?.message),
    load() {
      void plans.refresh()
      void activity.refresh()
    },
  }
}
