/** A failure that the user was told of marks itself `told`. Whoever called may just stop: the app's error handler passes over it. */
export class ToldError extends Error {
  readonly told = true
}

/** The back end said no, and why. Whoever doesn't catch it leaves it to the app to tell the user. */
export class RefusalError extends Error {}

export const wasTold = (error: unknown): boolean => (error as { told?: boolean } | undefined)?.told === true
