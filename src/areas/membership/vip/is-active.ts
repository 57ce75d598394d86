import { dateDiff, formatNow } from '@/utils/time'

/** Whether a membership runs beyond today. Its end is missing, empty or "none" without one. */
export const isMembershipActive = (end?: string): boolean => dateDiff(end, formatNow('YYYY-MM-DD')) > 0
