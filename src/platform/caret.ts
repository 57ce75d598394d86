/**
 * When a tap into a right-aligned field has put the caret at the start of the text, this moves the caret to the end. Such a tap
 * mostly lands to the left of the text. At the start, backspace would delete nothing, and typing "600" to replace 615 would give
 * 600615. The next tap in the same field puts the caret where the user taps.
 */
export function keepCaretBehindText(): void {
  let entered: EventTarget | null = null
  addEventListener('focusin', ({ target }) => entered = target)
  addEventListener('click', ({ target }) => {
    if (target === entered && target instanceof HTMLInputElement && target.selectionEnd === 0 && /right|end/.test(getComputedStyle(target).textAlign))
      target.setSelectionRange(target.value.length, target.value.length)
    entered = null
  })
}
