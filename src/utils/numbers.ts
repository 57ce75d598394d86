/** What the back end counts comes as a number, as a text, or not at all: added or compared as it came, 22 and "8" are 228. */

export const isMissing = (value: unknown): value is '' | null | undefined =>
  value === undefined || value === null || Number.isNaN(value) || String(value).trim() === ''

/** NaN for what is missing, which is neither more nor less than anything. */
export const numberOf = (value: unknown): number => isMissing(value) ? Number.NaN : Number(value)

/** 0 for what is missing, or no number. */
export const numberOrZero = (value: unknown): number => Number.isFinite(Number(value)) ? Number(value) : 0
