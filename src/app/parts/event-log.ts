import { reactive } from 'vue'
import type { Stop } from '@/platform'

/** The events that all open pages of the page stack's sample have received. */
export const eventLog = reactive<string[]>([])

/** The active navigation watchers, by name. */
export const watchers = reactive<Record<string, Stop>>({})
