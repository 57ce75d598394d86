const twoDigits = (value: number) => String(value).padStart(2, '0')

/** "mm:ss" */
export const clock = (seconds: number): string => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(Math.floor(seconds % 60))}`

/** Below a minute to the nearest second, above it to the last full one. */
export const dragClock = (seconds: number): string => clock(seconds < 60 ? Math.round(seconds) : seconds)
