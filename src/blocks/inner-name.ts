import type { Directive } from 'vue'

/** `v-inner-name="'数量'"` names the field or the stars inside one of the kit's parts, which take no name for them. */
export const vInnerName: Directive<HTMLElement, string> = (part, { value }) => {
  part.querySelector('input')?.setAttribute('aria-label', value)
  part.querySelectorAll('[role="radio"]').forEach((star, place) => star.setAttribute('aria-label', `${value}${place + 1}星`))
}
