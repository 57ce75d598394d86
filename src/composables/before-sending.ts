import { toastAndStop } from '@/platform'
import { topPage } from '@/platform/stack'

export const defaultFailureText = '没有提交成功，请重试'

export const failWithToast = (text = defaultFailureText): never => toastAndStop(text)

/** What has to be known before it leaves the phone. Who goes back meanwhile has sent nothing, and reads so at once. */
export async function beforeSending<T>(work: Promise<T>, page = topPage.value, failureText?: string): Promise<T> {
  const left = new Promise<void>(resolve => page?.gone.add({ run: resolve }))
  await Promise.race([work, left])
  return page?.closed ? failWithToast(failureText) : work
}
