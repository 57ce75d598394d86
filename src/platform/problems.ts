/** Why a form doesn't go on: `toast(problem)` tells it, and brings the field into sight. */
export interface Problem {
  message: string
  /** The field that is meant, by its label as the form shows it, else by its `aria-label` or `data-field`. */
  field?: string
}

/** For forms that are checked while they are put together. */
export class FormError extends Error implements Problem {
  constructor(message: string, readonly field?: string) {
    super(message)
  }
}

type Check = readonly [isWrong: unknown, message: string, field?: string]

/** The first check that finds something wrong. */
export function firstProblem(checks: readonly Check[]): Problem | undefined {
  const found = checks.find(([isWrong]) => isWrong)
  return found && { message: found[1], field: found[2] }
}
