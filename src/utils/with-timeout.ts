import { TimeoutError } from '@/api/request-transport'

const defaultTimeout = 15_000

/** For work that keeps the user waiting: gives up long before a request normally times out. */
export function withTimeout<T>(work: Promise<T>, ms = defaultTimeout): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  const tooLate = new Promise<never>((_, reject) => timer = setTimeout(() => reject(new TimeoutError('')), ms))
  return Promise.race([work, tooLate]).finally(() => clearTimeout(timer))
}
