import type { Directive } from 'vue'

/** `v-star-labels="'质量'"` names the stars inside the kit's part, which takes no name for them. */
export const vStarLabels: Directive<HTMLElement, string> = (part, { value }) => {
  part.querySelectorAll('[role="radio"]').forEach((star, place) => star.setAttribute('aria-label', `${value}${place + 1}星`))
}
