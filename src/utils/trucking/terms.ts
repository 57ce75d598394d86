/** Terms that a form offers as a few words, one of which stands for anything else. */

const other = '其他'

export const isOther = (option: string | undefined) => option?.trim() === other

const otherIn = (options: readonly string[]) => options.find(isOther)

/** "约100公斤" is 100. */
export function firstNumber(value: unknown): number | undefined {
  const found = /\d+(?:\.\d+)?/.exec(String(value ?? ''))
  return found ? Number(found[0]) : undefined
}

/** The choice that stands for a value: its own, or the one for anything else. */
export function choiceOfLoss(options: readonly string[], value: string, anythingElse = otherIn(options)): string | undefined {
  const number = firstNumber(value)
  return number === undefined ? undefined : options.find(option => firstNumber(option) === number) ?? anythingElse
}

export const choiceOfQueue = (options: readonly string[], value: string): string | undefined =>
  value ? options.find(option => option === value) ?? otherIn(options) : undefined

/** How much coal a driver may lose on the way for nothing. */
export const lossText = (option: string): string => option === '0' ? '不让' : option
