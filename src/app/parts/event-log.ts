import { reactive } from 'vue'
import type { Stop } from '@/platform'

/** The log of the page stack's sample: for instance which of its pages were shown, hidden and closed. */
export const eventLog = reactive<string[]>([])

/** The active navigation watchers, by name. */
export const watchers = reactive<Record<string, Stop>>({})
