const longestWait = 1000

let open: (() => void) | undefined
const areShown = new Promise<void>(resolve => open = resolve)

/** The home page tells it once its first goods have been painted. */
export const firstGoodsAreShown = (): void => open!()

/** For what nobody looks for before the first goods: it would take the phone's time, and the line, from them. */
export const afterFirstGoods = (): Promise<void> => Promise.race([areShown, new Promise<void>(resolve => setTimeout(resolve, longestWait))])
