import { onUnmounted } from 'vue'
import { abortIfPageLeft, pageStack, toastAndStop, usePage } from '@/platform'

/** The files of a form field that haven't been uploaded yet. */
type Unsent = () => readonly { failed: boolean }[]

/** The upload fields of all open pages. Each page that is opened has a `query` object of its own, which identifies it. */
const fields = new Map<Unsent, object>()

const unsentOn = (page: { query: object } | undefined = pageStack().at(-1)) =>
  [...fields].flatMap(([unsent, at]) => at === page?.query ? unsent() : [])

/** Called by an upload field, so that the forms of its page know which files are missing. */
export function trackPendingUploads(unsent: Unsent): void {
  fields.set(unsent, usePage().query)
  onUnmounted(() => fields.delete(unsent))
}

/** Stops a form that would be sent without one of its files. Checks the page on top, unless another one is given. */
export function requireUploads(page?: { query: object }): void {
  const unsent = unsentOn(page)
  if (unsent.length)
    toastAndStop(unsent.some(({ failed }) => failed) ? '有文件没有上传成功，请点它重试，或删除后再提交' : '文件还在上传，请稍后再提交')
}

async function untilSent(): Promise<void> {
  while (unsentOn().some(({ failed }) => !failed))
    await new Promise(resolve => setTimeout(resolve, 100))
}

/**
 * For a form that the user can send while files are still being uploaded: waits for them, so that the form can then read their
 * addresses. If the user leaves the page meanwhile, nothing is sent.
 */
export async function waitForUploads(): Promise<void> {
  await abortIfPageLeft(untilSent())
  requireUploads()
}
