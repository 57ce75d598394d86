const lettersAndDigits = '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz'

const draw = (characters: string, length: number): string =>
  Array.from(crypto.getRandomValues(new Uint32Array(length)), number => characters[number % characters.length]).join('')

/** An id that nobody else has: 32 hexadecimal digits. */
export const randomHex32 = (): string => draw('0123456789abcdef', 32)

export const randomName = (length = 20): string => draw(lettersAndDigits, length)
