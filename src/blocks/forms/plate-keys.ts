const provinces = [...'京津沪渝苏浙豫粤川陕冀辽吉皖闽鄂湘鲁晋黑赣贵甘桂琼云青蒙藏宁新']
const letters = [...'1234567890QWERTYUOP军ASDFGHJKL警ZXCVBNM港澳']
const lettersForSchools = [...'1234567890QWERTYUP学军ASDFGHJKL警ZXCVBNM港澳']
const lettersForTrailers = lettersForSchools.map(text => text === '军' ? '挂' : text)

const special = '港澳军警'

/** The disabled keys for each position, counted from 0. At the other positions, "O" and `special` are disabled. */
const disabledKeys: Record<number, string> = { 0: '', 1: `0123456789${special}`, 6: 'O' }

/** A plate has seven characters, that of a new-energy truck eight. */
export const plateLength = 8

export interface PlateKey { text: string; disabled: boolean }

/** The keys for the character at `position`. After eight characters all are disabled. A trailer's plate ends in 挂. */
export function plateKeys(position: number, trailer = false): PlateKey[] {
  const lastLetters = trailer ? lettersForTrailers : lettersForSchools
  const texts = position === 0 ? provinces : position === 6 ? lastLetters : letters
  const wrong = disabledKeys[position] ?? `O${special}`
  return texts.map(text => ({ text, disabled: position >= plateLength || wrong.includes(text) }))
}
