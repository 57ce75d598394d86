/** A text field of a record that came with a link. Anybody can write a link, so there may be anything in it. */
export const textIn = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''
