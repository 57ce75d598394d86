import type { UserLabelGroup } from '@/api/records/home'

export interface UserLabel {
  /** The label of its group. */
  parent: string
  sort: number
  name: string
  checked: boolean
}

export interface LabelGroup { label: string; labels: UserLabel[] }

/** The regions whose mining areas are chosen one by one. */
export type Region = '内蒙矿区' | '陕西矿区'

export interface LabelChoice {
  main: LabelGroup[]
  areas: Record<Region, UserLabel[]>
  coalKinds: LabelGroup[]
  heatRanges: LabelGroup[]
  showsCoalKinds: boolean
  showsHeatRanges: boolean
  /** The region whose areas are shown. */
  openRegion?: Region
}

export const business = '经营偏好'

const isChecked = ({ checked }: UserLabel) => checked
const labelsOf = (groups: LabelGroup[]) => groups.flatMap(({ labels }) => labels)

/** What the back end offers, nothing chosen yet. */
export function offerChoice(offered: readonly UserLabelGroup[]): LabelChoice {
  const groups = [...offered].sort((a, b) => a.sort - b.sort).map(({ label, content, sort }): LabelGroup => ({
    label,
    labels: content.split('#').filter(Boolean).map(name => ({ parent: label, sort, name, checked: false })),
  }))
  const named = (name: string) => groups.filter(({ label }) => label === name)
  const places = ['蒙煤矿区偏好', '陕煤矿区偏好', '煤种偏好', '热值范围']
  return {
    main: groups.filter(({ label }) => !places.includes(label)),
    areas: { 内蒙矿区: labelsOf(named('蒙煤矿区偏好')), 陕西矿区: labelsOf(named('陕煤矿区偏好')) },
    coalKinds: named('煤种偏好'),
    heatRanges: named('热值范围'),
    showsCoalKinds: false,
    showsHeatRanges: false,
  }
}

export const isRegion = (name: string): name is Region => name === '内蒙矿区' || name === '陕西矿区'

/** Handles a tap on a label of the main groups. A `Region` is only checked while one of its areas is. */
export function tapLabel(choice: LabelChoice, label: UserLabel): void {
  if (isRegion(label.name)) {
    label.checked = choice.areas[label.name].some(isChecked)
    choice.openRegion = label.name
    return
  }
  label.checked = !label.checked
  if (label.parent !== business)
    return
  if (label.name === '块煤') {
    choice.showsCoalKinds = label.checked
    if (!label.checked)
      labelsOf(choice.coalKinds).forEach(kind => kind.checked = false)
  }
  else {
    choice.showsHeatRanges = labelsOf(choice.main).some(({ parent, name, checked }) => checked && parent === business && name !== '块煤')
  }
}

/** Handles a tap on one of the region's mining areas. The region closes when none of them is checked any more. */
export function tapArea(choice: LabelChoice, region: Region, area: UserLabel): void {
  area.checked = !area.checked
  const isChosen = choice.areas[region].some(isChecked)
  labelsOf(choice.main).filter(({ name }) => name === region).forEach(label => label.checked = isChosen)
  if (!isChosen)
    choice.openRegion = undefined
}

/** The chosen labels in the back end's format: "经营偏好:块煤#籽煤&sort:2,煤种偏好:大块&sort:5". Empty if nothing is chosen. */
export function choiceText({ main, areas, coalKinds, heatRanges }: LabelChoice): string {
  const chosen = [...labelsOf(main), ...areas.内蒙矿区, ...areas.陕西矿区, ...labelsOf(coalKinds), ...labelsOf(heatRanges)]
    .filter(isChecked)
    .sort((a, b) => a.sort - b.sort)
  return [...new Set(chosen.map(({ parent }) => parent))].map((parent) => {
    const labels = chosen.filter(label => label.parent === parent)
    return `${parent}:${labels.map(({ name }) => name).join('#')}&sort:${labels[0]!.sort}`
  }).join(',')
}
