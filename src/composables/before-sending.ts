import { toastAndStop } from '@/platform'
import { topPage } from '@/platform/stack'

export const defaultFailureText = '没有提交成功，请重试'

export const failWithToast = (text = defaultFailureText): never => toastAndStop(text)

/**
 * For data that is needed before a request can be sent. If the page closes meanwhile, the user is told at once that nothing was
 * sent, and the caller ends here.
 */
export async function beforeSending<T>(work: Promise<T>, page = topPage.value, failureText?: string): Promise<T> {
  const left = new Promise<void>(resolve => page?.gone.add({ run: resolve }))
  await Promise.race([work, left])
  return page?.closed ? failWithToast(failureText) : work
}
