/** Splits the back end's message about a gift card: a comma separates the title from the description. */
export function readScanMessage(text = '') {
  const [title = '', description = ''] = text.split(',')
  return { title, description }
}
