/** The highest z-index of a sheet so far. It starts above the title bars of the pages. */
let uppermost = 10000

/** The sheet that opens last lies on top. */
export const nextLayer = (): number => ++uppermost
