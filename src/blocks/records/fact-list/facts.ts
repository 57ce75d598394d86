/** A label and its value, short enough to stand beside another. */
export interface Fact {
  label: string
  value: string
  /** Follows the value, less loudly. */
  rest?: string
  /** What a buyer looks for first. */
  main?: boolean
  /** Needs a row for itself. */
  long?: boolean
  /** A tap copies it. */
  copies?: boolean
}
