/** A failure that the user was told of marks itself `told`. Whoever called may just stop: the app's error handler passes over it. */
export class HandledError extends Error {
  readonly told = true
}

/** The back end said no, and why. Whoever doesn't catch it leaves it to the app to tell the user. */
export class RefusalError extends Error {
  constructor(message?: string) {
    super(message || '数据加载失败')
  }
}

export const wasHandled = (error: unknown): boolean => (error as { told?: boolean } | undefined)?.told === true

/** Nobody has told the user yet, as of a status between 400 and 499. */
export const isUnhandled = (error: unknown): boolean => (error as { told?: boolean } | undefined)?.told === false
