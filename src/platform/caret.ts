/**
 * A finger that enters a right-aligned field mostly lands beside its text, and the caret before it: nothing could be deleted there,
 * and "600" typed to replace 615 would make 600615. It goes behind the text instead; the next tap puts it anywhere.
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
