/** Puts the latest search first, without duplicates. From ten entries on, the oldest one is dropped. */
export function addToHistory(history: readonly string[], words: string): string[] {
  const entries = [words, ...history.filter(entry => entry !== words)]
  return entries.length < 10 ? entries : entries.slice(0, -1)
}
