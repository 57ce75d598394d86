/** "01:05", and "1:01:05" from an hour on. */
export function timeText(seconds: number): string {
  const whole = Math.floor(seconds)
  const parts = [Math.floor(whole / 60) % 60, whole % 60].map(part => String(part).padStart(2, '0'))
  const hours = Math.floor(whole / 3600)
  return [...hours ? [hours] : [], ...parts].join(':')
}
