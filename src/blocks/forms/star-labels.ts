import type { Directive } from 'vue'

/** `v-star-labels="'质量'"` labels the stars of Vant's rating component for screen readers. It has no option for that. */
export const vStarLabels: Directive<HTMLElement, string> = (part, { value }) => {
  part.querySelectorAll('[role="radio"]').forEach((star, index) => star.setAttribute('aria-label', `${value}${index + 1}星`))
}
