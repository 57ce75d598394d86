/** Cuts a text that doesn't fit, and adds three dots. */
export function cutToFit(text: string, fits: (text: string) => boolean): string {
  if (fits(text))
    return text
  const characters = [...text]
  while (characters.length > 1 && !fits(`${characters.join('')}...`))
    characters.pop()
  return `${characters.join('')}...`
}
