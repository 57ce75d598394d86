/** The words searched last come first, each once. The tenth entry makes room. */
export function addToHistory(history: readonly string[], words: string): string[] {
  const entries = [words, ...history.filter(entry => entry !== words)]
  return entries.length < 10 ? entries : entries.slice(0, -1)
}
