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
  /** Keeps taps off the page for this many ms, usually until the page moves on by itself. */
  mask?: number | false
  /** Leaves the middle of the page free, for instance for a button to try again. */
  atTop?: boolean
}

export interface Toast extends ToastOptions { key: number; text: string }

export const currentToasts = shallowRef<readonly Toast[]>([])
/** The page that takes no taps because of a toast with `mask`. */
const coveredPage = shallowRef<PageInstance>()
let coverTimer: ReturnType<typeof setTimeout> | undefined
let toastKey = 0

/**
 * Shows a text above all pages, where it stays when its page closes. It replaces the current toast. Only a toast at the top
 * doesn't remove one in the middle, since it often just reports that a background request has failed. For a form's `Problem`, its
 * field is scrolled into view.
 */
export function toast(message: string | Problem, options: ToastOptions = {}): void {
  const { message: text, field }: Problem = typeof message === 'string' ? { message } : message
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

/** Tells the user why something can't be done, and ends it by throwing a `HandledError`. */
export function toastAndStop(problem: string | Problem): never {
  toast(problem, { ms: 3000 })
  throw new HandledError(typeof problem === 'string' ? problem : problem.message)
}

// ---- Masks

interface Mask { text: string; blocks: boolean; isLoadingBar: boolean; page?: PageInstance }

const masks = shallowReactive<Mask[]>([])

/** The latest mask of the page on top. A mere loading bar is only shown if there is no other mask. */
export const currentMask = computed(() => {
  const here = masks.filter(mask => mask.page === topPage.value)
  return here.findLast(({ isLoadingBar }) => !isLoadingBar) ?? here.at(-1)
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
  /** False if the user needn't wait: the page still takes taps. */
  blocks?: boolean
  /** The page where the work was started, if the user may have left it since. */
  page?: PageInstance
}

/**
 * Shows a mask over `page`, by default the page on top, until stopped. Several masks can overlap. A mask is only visible on its
 * own page.
 */
export const startMask = (text = '', { blocks = true, page = topPage.value }: MaskOptions = {}): Stop => addMask({ text, blocks, isLoadingBar: false, page })

/** For loading data: shows a line at the bottom of the title bar. The page keeps its skeleton or its old data, and takes taps. */
export const startLoadingBar = (text = '加载中'): Stop => addMask({ text, blocks: false, isLoadingBar: true, page: topPage.value })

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

/** Returns the result of `work`. If `isWanted` is false by then, it throws a `HandledError`, which ends the caller without a message. */
async function abortUnless<T>(work: Promise<T>, isWanted: () => boolean): Promise<T> {
  const requireWanted = () => {
    if (!isWanted())
      throw new HandledError('The user has gone on')
  }
  const result = await work.catch((error) => {
    requireWanted()
    throw error
  })
  requireWanted()
  return result
}

/**
 * For a request that something else depends on, such as the opening of a page. If the user has left the current page meanwhile,
 * the caller ends here, without opening or showing anything.
 */
export function abortIfPageLeft<T>(work: Promise<T>): Promise<T> {
  const page = topPage.value
  return abortUnless(work, () => topPage.value === page)
}

let latestCall: object | undefined

/**
 * For a request between a tap and what the tap opens, such as the position of a truck before its map. Works like
 * `abortIfPageLeft`, and of several such taps only the last one counts. It also ends the caller if the user has opened a sheet or
 * a question with another tap meanwhile.
 *
 *   const place = await abortIfSuperseded(withLoadingBar(readPlace()).catch(() => undefined))
 */
export function abortIfSuperseded<T>(work: Promise<T>): Promise<T> {
  const page = topPage.value
  const call = latestCall = {}
  const tap = lastTap()
  const sheets = () => [...layers, ...page?.backPressed ?? []]
  const before = new Set(sheets())
  const hasOpenedOther = () => lastTap() !== tap && sheets().some(sheet => !before.has(sheet))
  return abortUnless(work, () => topPage.value === page && latestCall === call && !hasOpenedOther())
}

// ---- Questions

export interface Question {
  title?: string
  text?: string
  yes?: string
  no?: string | false
  /** The question is about the whole app, and stays when the page on top closes. */
  outlivesPage?: boolean
  /** Neither a back press nor a tap outside closes it. */
  persistent?: boolean
}
export type Answer = 'yes' | 'no' | 'closed'

let lastQuestion: Promise<unknown> = Promise.resolve()

/**
 * Asks the user a question. Several questions are shown one after the other, and each gets an answer: 'yes' and 'no' by their
 * buttons, 'closed' by a back press, a tap outside, or when the page closes.
 */
export function ask(question: Question): Promise<Answer> {
  const page = question.outlivesPage ? undefined : topPage.value
  const show = async (): Promise<Answer> => {
    const answer = page?.closed ? 'closed' : await showLayer<Answer>(AskDialog, { question }, 'closed', page)
    return answer === 'closed' && question.persistent && !page?.closed ? show() : answer
  }
  const answer = lastQuestion.then(show)
  lastQuestion = answer
  return answer
}

/** Shows an action sheet. Returns the chosen item, or undefined when the user cancels. */
export async function chooseOne<T>(items: readonly T[], options: { label?(item: T): string; maskCloses?: boolean } = {}): Promise<T | undefined> {
  const labels = items.map(item => options.label?.(item) ?? String(item))
  const place = await showLayer<number | undefined>(ChooseSheet, { labels, maskCloses: options.maskCloses ?? true }, undefined, topPage.value)
  return place === undefined ? undefined : items[place]
}
