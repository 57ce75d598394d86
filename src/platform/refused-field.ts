import { topPage } from './stack'

/** What a form says that doesn't go on, unlike what tells of an end. */
const refusal = /^请|不能|须|最多|至少|不正确|有误|无效|格式/
const request = /^请(?:先|重新)?(?:输入|选择|填写|上传|完善|设置)?(?:正确|有效|完整)?的?/
const judgement = /(?:不能|须|最多|至少|不正确|有误|无效|格式).*/

/** The place of the label whose field a refusal means: the longest that it names, or else one that holds what it is about. */
export function findMeant(text: string, labels: readonly string[]): number {
  if (!refusal.test(text))
    return -1
  const subject = text.replace(request, '').replace(judgement, '')
  const closeness = labels.map((label) => {
    const name = label.replace(/[\s*：:]|[（(].*/g, '').replace(request, '')
    return name.length > 1 && text.includes(name) ? 100 + name.length : subject.length > 1 && name.includes(subject) ? 1 : 0
  })
  const best = Math.max(0, ...closeness)
  return best ? closeness.indexOf(best) : -1
}

const isSeen = (element: Element) => element.getClientRects().length > 0
const nameOf = (element: Element) => element.getAttribute('placeholder') ?? element.textContent ?? ''

/** Brings the field into sight that a refused form means, in the open sheet if there is one. */
export function showMeant(text: string): void {
  const layer = topPage.value?.layer
  const form = [...layer?.querySelectorAll('[role="dialog"]') ?? []].findLast(isSeen) ?? layer
  const labels = [...form?.querySelectorAll('.form-row > :first-child, .needed, legend, [placeholder]') ?? []].filter(isSeen)
  const label = labels[findMeant(text, labels.map(nameOf))]
  const field = label?.closest('.form-row, fieldset') ?? label
  field?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
}
