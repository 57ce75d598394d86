/** Above the pages' own title bars. */
let uppermost = 10000

/** The sheet that opens last lies on top. */
export const nextLayer = (): number => ++uppermost
