/** What a gift card's answer says: its title and a description, parted by a comma. */
export function readScanMessage(text = '') {
  const [title = '', description = ''] = text.split(',')
  return { title, description }
}
