import { topPage } from './stack'

const isSeen = (element: Element) => element.getClientRects().length > 0

/** The label's own text, without the mark or hint inside it. */
const ownText = (label: Element) =>
  [...label.childNodes].map(node => node.nodeType === Node.TEXT_NODE ? node.textContent!.trim() : '').find(Boolean)

const hasName = (element: Element, name: string) =>
  [ownText(element), element.getAttribute('aria-label'), element.getAttribute('data-field')].includes(name)

/** Scrolls the field with this name into view, in the open sheet if there is one. */
export function scrollToField(name: string): void {
  const layer = topPage.value?.layer
  const form = [...layer?.querySelectorAll('[role="dialog"]') ?? []].findLast(isSeen) ?? layer
  const named = [...form?.querySelectorAll(':is(.form-row, label) > :first-child, label, legend, .needed, [aria-label], [data-field]') ?? []]
    .find(element => hasName(element, name) && isSeen(element))
  const field = named?.closest('.form-row, fieldset') ?? named
  field?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
}
