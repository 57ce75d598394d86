/** Terms for which a form offers a few options, one of them for anything else. */

const other = '其他'

export const isOther = (option: string | undefined) => option?.trim() === other

const otherIn = (options: readonly string[]) => options.find(isOther)

/** "约100公斤" is 100. */
export function firstNumber(value: unknown): number | undefined {
  const found = /\d+(?:\.\d+)?/.exec(String(value ?? ''))
  return found ? Number(found[0]) : undefined
}

/** The option with the same number as the value, or else the one for anything else; undefined for a value without a number. */
export function choiceOfLoss(options: readonly string[], value: string, anythingElse = otherIn(options)): string | undefined {
  const number = firstNumber(value)
  return number === undefined ? undefined : options.find(option => firstNumber(option) === number) ?? anythingElse
}

export const choiceOfQueue = (options: readonly string[], value: string): string | undefined =>
  value ? options.find(option => option === value) ?? otherIn(options) : undefined

/** How much coal a driver may lose on the way without paying for it. "不让" means none. */
export const lossText = (option: string): string => option === '0' ? '不让' : option
