const longestWait = 1000

let end = () => {}
const over = new Promise<void>(resolve => end = resolve)

/** Ends the wait of `afterFirstContent`, for instance when the first goods have been painted. */
export const markFirstContent = (): void => end()

/**
 * Resolves once `markFirstContent` is called, or after a second. Wait for it before starting work that isn't needed earlier and
 * would only delay the first goods.
 */
export const afterFirstContent = (): Promise<void> => Promise.race([over, new Promise<void>(resolve => setTimeout(resolve, longestWait))])
