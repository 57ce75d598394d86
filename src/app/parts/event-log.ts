import { reactive } from 'vue'
import type { Stop } from '@/platform'

/** What the pages of the page stack's sample have recorded. */
export const eventLog = reactive<string[]>([])

/** The active navigation watchers, by name. */
export const watchers = reactive<Record<string, Stop>>({})
