export interface RawAnswer { status: number; text: string }

/** What the page itself has asked the back end for, while the phone still loads the app: see `app/startup/first-question.ts`. */
export interface EarlyAnswer {
  url: string
  body: string
  /** Who asked. */
  token: string
  answer: Promise<RawAnswer>
  giveUp: () => void
}

declare global {
  // eslint-disable-next-line vars-on-top
  var earlyAnswer: EarlyAnswer | undefined
}

/** Prices change. */
const longestUse = 30_000

/** For the first who asks the same for the same user, while the app starts. */
export function takeEarlyAnswer(url: string, headers: Headers, body: unknown): EarlyAnswer | undefined {
  const early = globalThis.earlyAnswer
  if (early?.url !== url || early.body !== body || early.token !== headers.get('Authorization'))
    return
  globalThis.earlyAnswer = undefined
  return performance.now() < longestUse ? early : undefined
}
