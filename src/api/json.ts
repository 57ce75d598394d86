/** The value of a JSON text; any other text stays itself. */
export function readJsonOrText(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return text
  }
}

/** The back end leaves null in a list of records where one is missing; nobody could show it. Plain values keep their places. */
export function dropGaps(value: unknown): void {
  if (typeof value !== 'object' || value === null)
    return
  if (Array.isArray(value) && value.includes(null) && value.some(one => typeof one === 'object' && one !== null))
    value.splice(0, value.length, ...value.filter(one => one !== null))
  Object.values(value).forEach(dropGaps)
}
