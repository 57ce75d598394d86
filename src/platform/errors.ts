/**
 * An error that needs no message, mostly because the user has been told already or has left the page. The app ignores it if
 * nobody catches it.
 */
export class HandledError extends Error {
  readonly handled = true
}

/**
 * An error with a message for the user, mostly a refusal by the back end. If nobody catches this error, the app shows the
 * message.
 */
export class RefusalError extends Error {
  constructor(message?: string) {
    super(message || '数据加载失败')
  }
}

export const wasHandled = (error: unknown): boolean => (error as { handled?: boolean } | undefined)?.handled === true

/** An error of a request that the user hasn't been told about yet, for instance after the status 404. */
export const isUnhandled = (error: unknown): boolean => (error as { handled?: boolean } | undefined)?.handled === false
