/** A failure that the user was told of marks itself `told`. Whoever called may just stop: the app's error handler passes over it. */
export const wasTold = (error: unknown): boolean => (error as { told?: boolean } | undefined)?.told === true
