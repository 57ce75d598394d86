import type { Message } from '@/api/records/messages'

/** The page that a message leads to. */
export function targetOf({ jumpType, jumpId }: Message): string | undefined {
  if (jumpType === 'REFUND')
    return '/subPackages/mine-package/vip/index'
  return jumpType === 'FEEDBACK' && jumpId ? `/subPackages/mine-package/feedback/feedback-detail?id=${jumpId}` : undefined
}

/** Splits a text into what comes before the first number, the number, and the rest. Without a number there is only one part. */
export function splitReminder(text: string): string[] {
  const [number] = /\d+/.exec(text) ?? []
  const at = number ? text.indexOf(number) : -1
  return number ? [text.slice(0, at), number, text.slice(at + number.length)] : [text]
}
