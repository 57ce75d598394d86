export const notLoaded = '没有加载出来，请稍后再试'

/** The message for the user that an error contains; `fallback` if it has none. */
export function failureText(error: unknown, fallback = notLoaded): string {
  const text = error instanceof Error ? error.message : ''
  // An HTTP status code doesn't help the user.
  if (text.startsWith('请求失败'))
    return fallback
  // Messages for the user are in Chinese, all others are for developers.
  if (/\p{Script=Han}/u.test(text))
    return text
  console.error(error)
  return fallback
}
