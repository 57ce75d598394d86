import { onUnmounted } from 'vue'
import { abortIfPageLeft, pageStack, toastAndStop, usePage } from '@/platform'

/** What a form field has not brought to the object store yet. */
type Unsent = () => readonly { failed: boolean }[]

/** The fields of all open pages. Each opening of a page has a query record of its own. */
const fields = new Map<Unsent, object>()

const unsentOn = (page: { query: object } | undefined = pageStack().at(-1)) =>
  [...fields].flatMap(([unsent, at]) => at === page?.query ? unsent() : [])

/** For a field: lets the forms of its page know what is missing. */
export function trackPendingUploads(unsent: Unsent): void {
  fields.set(unsent, usePage().query)
  onUnmounted(() => fields.delete(unsent))
}

/** Stops a form that would be sent without one of its files: the one on top, unless its page is named. */
export function requireUploads(page?: { query: object }): void {
  const unsent = unsentOn(page)
  if (unsent.length)
    toastAndStop(unsent.some(({ failed }) => failed) ? '有文件没有上传成功，请点它重试，或删除后再提交' : '文件还在上传，请稍后再提交')
}

async function untilSent(): Promise<void> {
  while (unsentOn().some(({ failed }) => !failed))
    await new Promise(resolve => setTimeout(resolve, 100))
}

/** For a form whose user goes on while files travel: before it reads what has arrived. Whoever leaves it meanwhile sends nothing. */
export async function waitForUploads(): Promise<void> {
  await abortIfPageLeft(untilSent())
  requireUploads()
}
