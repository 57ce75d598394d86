/** A failure that the user was told of marks itself `told`. Whoever called may just stop: the app's error handler passes over it. */
export class ToldError extends Error {
  readonly told = true
}

export const wasTold = (error: unknown): boolean => (error as { told?: boolean } | undefined)?.told === true
