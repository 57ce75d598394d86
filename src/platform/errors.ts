/** An error that needs no message, because the user has been told already or has left the page. If nobody catches it, the app ignores it. */
export class HandledError extends Error {
  readonly handled = true
}

/** The back end has refused a request, and the message says why. If nobody catches this error, the app shows the message. */
export class RefusalError extends Error {
  constructor(message?: string) {
    super(message || '数据加载失败')
  }
}

export const wasHandled = (error: unknown): boolean => (error as { handled?: boolean } | undefined)?.handled === true

/** An error of a request that the user hasn't been told about yet, for instance after a status between 400 and 499. */
export const isUnhandled = (error: unknown): boolean => (error as { handled?: boolean } | undefined)?.handled === false
