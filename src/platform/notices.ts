import { computed, shallowReactive, shallowRef } from 'vue'
import { layers, showLayer } from './layers'
import type { Stop } from './lifetime'
import type { PageInstance } from './page-context'
import type { Problem } from './problems'
import AskDialog from './shell/AskDialog.vue'
import ChooseSheet from './shell/ChooseSheet.vue'
import { scrollToField } from './scroll-to-field'
import { topPage } from './stack'
import { lastTap } from './taps'
import { HandledError } from './errors'

// ---- Toasts

interface ToastOptions {
  icon?: 'success' | 'error'
  ms?: number
  /** Covers the page for so many ms, mostly until it goes on by itself. */
  mask?: number | false
  /** What the page shows in its middle stays free, as its way to try again. */
  atTop?: boolean
}

export interface Toast extends ToastOptions { key: number; text: string }

export const currentToasts = shallowRef<readonly Toast[]>([])
/** Takes no taps while a toast tells of its end. */
const coveredPage = shallowRef<PageInstance>()
let coverTimer: ReturnType<typeof setTimeout> | undefined
let toastKey = 0

/**
 * One at a time, above all pages, so it outlives the page that closes. The field of a form's problem comes into sight. One at the
 * top leaves what a page has just said: a quiet reading may fail behind it.
 */
export function toast(told: string | Problem, options: ToastOptions = {}): void {
  const { message: text, field }: Problem = typeof told === 'string' ? { message: told } : told
  const shown: Toast = { key: ++toastKey, text, ...options }
  const staying = options.atTop ? currentToasts.value.filter(({ atTop }) => !atTop) : []
  currentToasts.value = text ? [shown, ...staying] : staying
  setTimeout(() => currentToasts.value = currentToasts.value.filter(one => one !== shown), options.ms ?? 2000)
  if (options.atTop)
    return
  if (field)
    scrollToField(field)
  clearTimeout(coverTimer)
  coveredPage.value = options.mask ? topPage.value : undefined
  if (options.mask)
    coverTimer = setTimeout(() => coveredPage.value = undefined, options.mask)
}

/** Tells why it doesn't go on, and ends the work that found out. */
export function toastAndStop(told: string | Problem): never {
  toast(told, { ms: 3000 })
  throw new HandledError(typeof told === 'string' ? told : told.message)
}

// ---- Masks

interface Mask { text: string; blocks: boolean; reads: boolean; page?: PageInstance }

const masks = shallowReactive<Mask[]>([])

/** The latest mask over the page that is on top now. What is only read on the way to something else doesn't hide its words. */
export const currentMask = computed(() => {
  const here = masks.filter(mask => mask.page === topPage.value)
  return here.findLast(({ reads }) => !reads) ?? here.at(-1)
})
export const pageIsBlocked = computed(() => masks.some(mask => mask.blocks && mask.page === topPage.value)
  || (coveredPage.value !== undefined && coveredPage.value === topPage.value))

function addMask(mask: Mask): Stop {
  masks.push(mask)
  return () => {
    const place = masks.indexOf(mask)
    if (place >= 0)
      masks.splice(place, 1)
  }
}

interface MaskOptions {
  /** False for what the user needn't wait for: the page takes taps. */
  blocks?: boolean
  /** Where the work began, when its user may have left since. */
  page?: PageInstance
}

/** Covers the page that is on top now until ended; masks nest, and leaving the page frees the screen. */
export const startMask = (text = '', { blocks = true, page = topPage.value }: MaskOptions = {}): Stop => addMask({ text, blocks, reads: false, page })

/** For what is only read: a line runs under the title bar. The page shows its skeleton, or still what it had, and takes taps. */
export const startLoadingBar = (text = '加载中'): Stop => addMask({ text, blocks: false, reads: true, page: topPage.value })

export async function withMask<T>(text: string, work: () => Promise<T>, options?: MaskOptions): Promise<T> {
  const unmask = startMask(text, options)
  try {
    return await work()
  }
  finally {
    unmask()
  }
}

export const withLoadingBar = <T>(work: Promise<T>, text?: string): Promise<T> => work.finally(startLoadingBar(text))

/** What `work` brings, or the end of whoever waits for it, without a word, once the user has gone on. */
async function abortUnless<T>(work: Promise<T>, isWanted: () => boolean): Promise<T> {
  const requireWish = () => {
    if (!isWanted())
      throw new HandledError('The user has gone on')
  }
  const result = await work.catch((error) => {
    requireWish()
    throw error
  })
  requireWish()
  return result
}

/** For what is asked before something follows on this page: once the user has left it, nothing does, neither a page nor a word. */
export function abortIfPageLeft<T>(work: Promise<T>): Promise<T> {
  const page = topPage.value
  return abortUnless(work, () => topPage.value === page)
}

let lastLead: object | undefined

/**
 * For what a tap asks before it leads on, as for the place of a lorry before its map opens: like `abortIfPageLeft`, and of several
 * such taps the last one counts. Nothing disturbs whoever has opened a sheet or a question with another tap.
 *
 *   const place = await abortIfSuperseded(withLoadingBar(readPlace()).catch(() => undefined))
 */
export function abortIfSuperseded<T>(work: Promise<T>): Promise<T> {
  const page = topPage.value
  const lead = lastLead = {}
  const tap = lastTap()
  const sheets = () => [...layers, ...page?.backPressed ?? []]
  const before = new Set(sheets())
  const hasOpenedOther = () => lastTap() !== tap && sheets().some(sheet => !before.has(sheet))
  return abortUnless(work, () => topPage.value === page && lastLead === lead && !hasOpenedOther())
}

// ---- Questions

export interface Question {
  title?: string
  text?: string
  yes?: string
  no?: string | false
  /** It is about the app, and stays when the page on top goes. */
  outlivesPage?: boolean
  /** Neither a back press nor a tap beside it ends it. */
  stays?: boolean
}
export type Answer = 'yes' | 'no' | 'closed'

let lastQuestion: Promise<unknown> = Promise.resolve()

/** Questions wait for each other and always settle. Only the second button is a 'no'; a back press or a tap beside it is 'closed'. */
export function ask(question: Question): Promise<Answer> {
  const page = question.outlivesPage ? undefined : topPage.value
  const show = async (): Promise<Answer> => {
    const answer = page?.closed ? 'closed' : await showLayer<Answer>(AskDialog, { question }, 'closed', page)
    return answer === 'closed' && question.stays && !page?.closed ? show() : answer
  }
  const answer = lastQuestion.then(show)
  lastQuestion = answer
  return answer
}

/** The action sheet; gives the chosen item itself, or nothing for a cancel. */
export async function chooseOne<T>(items: readonly T[], options: { label?(item: T): string; maskCloses?: boolean } = {}): Promise<T | undefined> {
  const labels = items.map(item => options.label?.(item) ?? String(item))
  const place = await showLayer<number | undefined>(ChooseSheet, { labels, maskCloses: options.maskCloses ?? true }, undefined, topPage.value)
  return place === undefined ? undefined : items[place]
}
