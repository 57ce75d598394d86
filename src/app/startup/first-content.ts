const longestWait = 1000

let end = () => {}
const over = new Promise<void>(resolve => end = resolve)

/** Call this when the first goods have been painted, or when the launch opens another page instead. */
export const markFirstContent = (): void => end()

/**
 * Resolves once the first goods are visible, or after a second. Wait for it before starting work that isn't needed earlier and
 * would only delay the goods.
 */
export const afterFirstContent = (): Promise<void> => Promise.race([over, new Promise<void>(resolve => setTimeout(resolve, longestWait))])
