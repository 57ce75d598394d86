import type { Message } from '@/api/records/messages'

/** The page that a message leads to. */
export function targetOf({ jumpType, jumpId }: Message): string | undefined {
  if (jumpType === 'REFUND')
    return '/subPackages/mine-package/vip/index'
  return jumpType === 'FEEDBACK' && jumpId ? `/subPackages/mine-package/feedback/feedback-detail?id=${jumpId}` : undefined
}

/** Before the first number, the number, and after it; the whole text where there is none. */
export function splitReminder(text: string): string[] {
  const [number] = /\d+/.exec(text) ?? []
  const at = number ? text.indexOf(number) : -1
  return number ? [text.slice(0, at), number, text.slice(at + number.length)] : [text]
}
