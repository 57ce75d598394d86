export const notLoaded = '没有加载出来，请稍后再试'

/** Why something didn't come, in the user's words; `unknown` where nobody gave a reason. */
export function failureText(error: unknown, unknown = notLoaded): string {
  const text = error instanceof Error ? error.message : ''
  // The number of a status helps nobody who wants to buy coal.
  if (text.startsWith('请求失败'))
    return unknown
  // Texts for the user are Chinese; anything else is a fault of ours.
  if (/\p{Script=Han}/u.test(text))
    return text
  console.error(error)
  return unknown
}
