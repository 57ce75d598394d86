/** What is wrong with a form. `toast(problem)` shows the message, and scrolls the field into view. */
export interface Problem {
  message: string
  /** The field's label as shown in the form, or else its `aria-label` or `data-field`. */
  field?: string
}

/** A problem that is thrown, for instance while a form's data is put together. */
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
