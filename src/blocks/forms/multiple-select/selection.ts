/** One item of a list to choose from. */
export interface Row<T> { readonly item: T; readonly label: string; readonly value: unknown; readonly disabled: boolean; chosen: boolean }

export function makeRows<T extends object>(data: readonly T[], labelName: string, valueName: string): Row<T>[] {
  return data.map((item) => {
    const fields = item as Record<string, unknown>
    return { item, label: String(fields[labelName] ?? ''), value: fields[valueName], disabled: Boolean(fields.disabled), chosen: false }
  })
}

const choosable = <T>(rows: readonly Row<T>[]) => rows.filter(row => !row.disabled)

/** Chooses items in addition to those already chosen. */
export function preselect<T>(rows: readonly Row<T>[], values: readonly unknown[]): void {
  choosable(rows).filter(row => values.includes(row.value)).forEach(row => row.chosen = true)
}

export function choose<T>(rows: readonly Row<T>[], row: Row<T>, several: boolean): void {
  if (row.disabled)
    return
  if (several)
    row.chosen = !row.chosen
  else
    rows.forEach(other => other.chosen = other === row)
}

export const isAllChosen = <T>(rows: readonly Row<T>[]): boolean => choosable(rows).length > 0 && choosable(rows).every(row => row.chosen)

export function chooseAll<T>(rows: readonly Row<T>[]): void {
  const chosen = !isAllChosen(rows)
  choosable(rows).forEach(row => row.chosen = chosen)
}

export const matches = <T>(row: Row<T>, words: string): boolean => row.label.includes(words)

/** Confirms only visible items. If several can be chosen, those that the search hides are deselected. */
export function confirmChosen<T>(rows: readonly Row<T>[], words: string, several: boolean): T[] {
  if (several)
    rows.filter(row => !matches(row, words)).forEach(row => row.chosen = false)
  return rows.filter(row => row.chosen && matches(row, words)).map(row => row.item)
}
