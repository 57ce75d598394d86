/** The value of a JSON text; any other text stays itself. */
export function readJsonOrText(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return text
  }
}
