import { TimeoutError } from '@/api/request-transport'

const longestLook = 15_000

/** For what a covered page waits for: gives it up long before the network does. */
export function withTimeout<T>(work: Promise<T>, ms = longestLook): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  const tooLate = new Promise<never>((_, reject) => timer = setTimeout(() => reject(new TimeoutError('')), ms))
  return Promise.race([work, tooLate]).finally(() => clearTimeout(timer))
}
