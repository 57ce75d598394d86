import type { UserInfo } from '@/api/records/user'
import { dateDiff, isToday, parseDateValue } from '@/utils/time'

type Rights = Pick<UserInfo, 'traffic_vip_finish_time' | 'traffic_vip_remarks'> | undefined

/** Whether the page shows the user as a member. A membership that ends today doesn't count. The back end decides whether a camera can be opened. */
export function isTrafficMember(user: Rights): boolean {
  const end = user?.traffic_vip_finish_time
  return Boolean(end) && end !== 'none' && dateDiff(parseDateValue(end), new Date(new Date().setHours(0, 0, 0, 0))) > 0
}

export function remainingFreeUses(user: Rights): number {
  const [date, count] = (user?.traffic_vip_remarks ?? '').split(':')
  return isToday(date) ? 3 - Number(count) : 3
}
