import { getCurrentScope, onScopeDispose } from 'vue'

type Action<Self, Args extends unknown[], Result> = (this: Self, ...args: Args) => Result

/** Cancels pending calls when the component is unmounted. */
function cancelOnUnmount(end: () => void): void {
  if (getCurrentScope())
    onScopeDispose(end)
}

export interface Debounced<Self, Args extends unknown[], Result> {
  (this: Self, ...args: Args): Promise<Result>
  /** Cancels the pending run. The promises of its callers are rejected with the reason. */
  cancel(reason?: unknown): void
}

export interface DebounceOptions<Result> {
  /** Runs the first call of a burst at once, instead of the last one after it. */
  isImmediate?: boolean
  callback?(result: Result): void
  /** Maximum time until it runs, in ms, even if the calls don't stop. */
  maxWait?: number
}

/** By default, runs once for a burst of calls, `wait` ms after the last one; all of them get the one result. */
export function createDebounced<Self, Args extends unknown[], Result>(
  action: Action<Self, Args, Result>,
  wait = 50,
  { isImmediate = false, callback, maxWait = Infinity }: DebounceOptions<Awaited<Result>> = {},
): Debounced<Self, Args, Awaited<Result>> {
  type Answer = Promise<Awaited<Result>>
  let timer: ReturnType<typeof setTimeout> | undefined
  let waiting: { answer: Answer; resolve(answer: Answer): void; reject(reason: unknown): void }[] = []
  let lastRun = Date.now()
  let lastAnswer: Answer

  async function run(self: Self, args: Args): Answer {
    const result = await action.apply(self, args)
    callback?.(result)
    return result
  }

  function wakeUp(self: Self, args: Args): void {
    timer = undefined
    lastRun = Date.now()
    if (isImmediate)
      return
    const callers = waiting
    waiting = []
    const answer = run(self, args)
    callers.forEach(({ resolve }) => resolve(answer))
  }

  function debounced(this: Self, ...args: Args): Answer {
    const isFirst = timer === undefined
    clearTimeout(timer)
    timer = setTimeout(wakeUp, Math.min(wait, maxWait - (Date.now() - lastRun)), this, args)
    if (isImmediate)
      return isFirst ? lastAnswer = run(this, args) : lastAnswer
    const caller = {} as (typeof waiting)[number]
    caller.answer = new Promise((resolve, reject) => Object.assign(caller, { resolve, reject }))
    waiting.push(caller)
    return caller.answer
  }

  debounced.cancel = (reason?: unknown) => {
    clearTimeout(timer)
    timer = undefined
    waiting.forEach(({ answer, reject }) => {
      answer.catch(() => {}) // not an unhandled rejection, since many callers ignore the promise
      reject(reason)
    })
    waiting = []
  }
  cancelOnUnmount(() => clearTimeout(timer))
  return debounced
}

/** The short form of `createDebounced`. With `immediate`, the first call of a burst runs, not the last. */
export const debounce = <Self, Args extends unknown[], Result>(action: Action<Self, Args, Result>, wait: number, immediate = false): Debounced<Self, Args, Awaited<Result>> =>
  createDebounced(action, wait, { isImmediate: immediate })

export interface Throttled<Self, Args extends unknown[], Result> {
  /** Returns the latest result; undefined before the first run. */
  (this: Self, ...args: Args): Result | undefined
  cancel(): void
}

/** Runs at most once in `wait` ms: by default, the first call at once, and the latest of the others when the time is over. */
export function createThrottled<Self, Args extends unknown[], Result>(
  action: Action<Self, Args, Result>,
  wait = 50,
  { leading = true, trailing = true } = {},
): Throttled<Self, Args, Result> {
  let timer: ReturnType<typeof setTimeout> | undefined
  let lastRun: number | undefined
  let latest: { self: Self; args: Args } | undefined
  let result: Result | undefined

  function run(): void {
    clearTimeout(timer)
    timer = undefined
    lastRun = Date.now()
    if (latest) {
      const { self, args } = latest
      latest = undefined
      result = action.apply(self, args)
    }
  }

  function throttled(this: Self, ...args: Args): Result | undefined {
    const now = Date.now()
    lastRun ??= leading ? -Infinity : now
    const left = wait - (now - lastRun)
    latest = { self: this, args }
    if (left <= 0 || left > wait) // more than the whole time is left when the clock was set back
      run()
    else if (trailing)
      timer ??= setTimeout(run, left)
    return result
  }

  throttled.cancel = () => {
    clearTimeout(timer)
    timer = lastRun = latest = undefined
  }
  cancelOnUnmount(throttled.cancel)
  return throttled
}

/**
 * For taps: the first one runs at once, and others within the interval are dropped. If `immediate` is false, the last one runs
 * when the interval ends.
 */
export const throttleCall = <Self, Args extends unknown[], Result>(action: Action<Self, Args, Result>, wait = 500, immediate = true): Throttled<Self, Args, Result> =>
  createThrottled(action, wait, { leading: immediate, trailing: !immediate })
