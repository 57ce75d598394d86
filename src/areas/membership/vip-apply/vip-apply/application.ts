import type { ExperienceOfficerApplication } from '@/api/records/membership'
import { shorten } from '@/utils/text'
import { formatDateByPattern, parseDateValue } from '@/utils/time'

/** How long users have to wait before they can apply again after an application was refused or closed, in milliseconds. */
const waitingTime = 30 * 24 * 60 * 60 * 1000

export interface ApplyState {
  /** Text of the button. */
  text: string
  canApply: boolean
  /** Only after a refusal: the day from which the user may apply again. */
  again?: string
}

export function readApplyState(application?: ExperienceOfficerApplication | null, now = Date.now()): ApplyState {
  const free = { text: '立即申请', canApply: true }
  const { audit_state: state, update_time } = application ?? {}
  if (state === '待审核' || state === '审核通过')
    return { text: state, canApply: false }
  if (state !== '审核未通过' && state !== '关闭')
    return free
  const since = parseDateValue(update_time)?.getTime() ?? 0
  if (now - since > waitingTime)
    return free
  return state === '关闭'
    ? { text: free.text, canApply: false }
    : { text: state, canApply: false, again: formatDateByPattern(since + waitingTime, 'YYYY年MM月DD日') }
}

export const shortRemark = (remark?: string): string => shorten(remark, 50)
