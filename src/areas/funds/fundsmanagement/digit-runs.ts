/** Six digits, of which no three in a row are equal or count up or down. "890" doesn't count up. */
export function isSafePassword(entry: string): boolean {
  const steps = [...entry].slice(1).map((digit, i) => Number(digit) - Number(entry[i]))
  return /^\d{6}$/.test(entry) && !steps.some((step, i) => Math.abs(step) <= 1 && step === steps[i + 1])
}
