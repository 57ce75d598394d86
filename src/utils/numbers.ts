/* The back end sends a number as a number, as a text, or not at all. Without a conversion, 22 + "8" would be "228". */

export const isMissing = (value: unknown): value is '' | null | undefined =>
  value === undefined || value === null || Number.isNaN(value) || String(value).trim() === ''

/** NaN for a missing value, so that comparing it by `<` or `>` always gives false. */
export const numberOf = (value: unknown): number => isMissing(value) ? Number.NaN : Number(value)

/** 0 if the value is missing or isn't a number. */
export const numberOrZero = (value: unknown): number => Number.isFinite(Number(value)) ? Number(value) : 0
