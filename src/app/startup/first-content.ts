const longest = 1000

let end = () => {}
const over = new Promise<void>(resolve => end = resolve)

/** The first goods have been painted, or the launch leads elsewhere. */
export const markFirstContent = (): void => end()

/** For what nobody looks for before the first goods: it would take the phone's time, and the line, from them. */
export const afterFirstContent = (): Promise<void> => Promise.race([over, new Promise<void>(resolve => setTimeout(resolve, longest))])
