const twoDigits = (value: number) => String(value).padStart(2, '0')

/** "mm:ss" */
export const formatTime = (seconds: number): string => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(Math.floor(seconds % 60))}`

/** Rounded to the nearest second below a minute, and rounded down from a minute on. */
export const formatDragTime = (seconds: number): string => formatTime(seconds < 60 ? Math.round(seconds) : seconds)
