/** Takes characters off the end until the rest fits with three dots. */
export function cutToFit(text: string, fits: (text: string) => boolean): string {
  if (fits(text))
    return text
  const characters = [...text]
  while (characters.length > 1 && !fits(`${characters.join('')}...`))
    characters.pop()
  return `${characters.join('')}...`
}
