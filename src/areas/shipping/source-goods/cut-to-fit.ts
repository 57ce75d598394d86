/** Takes signs off the end until the rest fits with three dots. */
export function cutToFit(text: string, fits: (text: string) => boolean): string {
  if (fits(text))
    return text
  const signs = [...text]
  while (signs.length > 1 && !fits(`${signs.join('')}...`))
    signs.pop()
  return `${signs.join('')}...`
}
