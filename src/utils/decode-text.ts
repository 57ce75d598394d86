/** The text without its percent encoding; one that cannot be decoded stays as it is. */
export function decodeText(text: string): string {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text
  }
}
