import { narrow } from '../filtered-input/typed-text'

/**
 * What the boxes hold after an input. A number keyboard gives digits alone, also from a pasted message.
 * More than the boxes take is dropped, unless the code was refused: then it begins the next one.
 */
export function readCode(typed: string, size: number, { digits = true, refused = false } = {}): string {
  const text = narrow(typed).replace(digits ? /\D/g : /\s/g, '')
  return refused && text.length > size ? text.slice(size, 2 * size) : text.slice(0, size)
}
