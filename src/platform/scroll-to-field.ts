import { topPage } from './stack'

const isSeen = (element: Element) => element.getClientRects().length > 0

/** What a label says itself, without the mark or the hint in it. */
const wordsOf = (label: Element) =>
  [...label.childNodes].map(node => node.nodeType === Node.TEXT_NODE ? node.textContent!.trim() : '').find(Boolean)

const isCalled = (element: Element, name: string) =>
  [wordsOf(element), element.getAttribute('aria-label'), element.getAttribute('data-field')].includes(name)

/** Brings the field of this name into sight, in the open sheet if there is one. */
export function scrollToField(name: string): void {
  const layer = topPage.value?.layer
  const form = [...layer?.querySelectorAll('[role="dialog"]') ?? []].findLast(isSeen) ?? layer
  const named = [...form?.querySelectorAll(':is(.form-row, label) > :first-child, label, legend, .needed, [aria-label], [data-field]') ?? []]
    .find(element => isCalled(element, name) && isSeen(element))
  const field = named?.closest('.form-row, fieldset') ?? named
  field?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
}
