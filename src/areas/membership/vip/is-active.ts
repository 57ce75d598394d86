import { dateDiff, formatNow } from '@/utils/time'

/** Whether a membership ends after today. `end` may also be missing, empty or "none". */
export const isMembershipActive = (end?: string): boolean => dateDiff(end, formatNow('YYYY-MM-DD')) > 0
