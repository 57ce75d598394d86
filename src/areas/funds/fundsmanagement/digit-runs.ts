/** Six digits of which no three neighbours are equal or count up or down. 9 is not followed by 0. */
export function isSafePassword(entry: string): boolean {
  const steps = [...entry].slice(1).map((digit, i) => Number(digit) - Number(entry[i]))
  return /^\d{6}$/.test(entry) && !steps.some((step, i) => Math.abs(step) <= 1 && step === steps[i + 1])
}
