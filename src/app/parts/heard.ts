import { reactive } from 'vue'
import type { Stop } from '@/platform'

/** What the pages of the page stack's sample heard, over all of them. */
export const heard = reactive<string[]>([])

/** The watchers of the stack that are at work, by name. */
export const watchers = reactive<Record<string, Stop>>({})
