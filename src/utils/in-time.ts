import { LateError } from '@/api/request-transport'

const longestLook = 15_000

/** For what a covered page waits for: gives it up long before the network does. */
export function inTime<T>(work: Promise<T>): Promise<T> {
  const tooLate = new Promise<never>((_, reject) => setTimeout(() => reject(new LateError('')), longestLook))
  return Promise.race([work, tooLate])
}
