import { dateDiff, formatNow } from '@/utils/time'

/** Whether a membership ends after today. False if `end` is missing, empty or "none". */
export const isMembershipActive = (end?: string): boolean => dateDiff(end, formatNow('YYYY-MM-DD')) > 0
