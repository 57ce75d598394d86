/** The value of a JSON text; any other text stays itself. */
export function readJsonOrText(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return text
  }
}

/** A point of a chart stands where its place in the list says. */
const isPoint = (one: unknown) => typeof one === 'object' && one !== null && ('value' in one || 'avg_fare' in one)

/**
 * The back end writes null for what is missing, which nobody could show in a list of records: there a missing record
 * goes, and a missing field is undefined, as its type says. A list of plain values, or of a chart's points, keeps their places.
 */
export function dropGaps(value: unknown, isListed = false): void {
  if (Array.isArray(value)) {
    if (value.includes(null) && value.some(one => typeof one === 'object' && one !== null) && !value.some(isPoint))
      value.splice(0, value.length, ...value.filter(one => one !== null))
    value.forEach(one => dropGaps(one, true))
  }
  else if (typeof value === 'object' && value !== null) {
    for (const [name, field] of Object.entries(value)) {
      if (field === null && isListed)
        (value as Record<string, unknown>)[name] = undefined
      dropGaps(field, isListed)
    }
  }
}
