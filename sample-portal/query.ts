/** The body of a paged list call. */
export interface PageQuery {
  page?: number
  size?: number
  sort?: { field: string; order?: string }[]
  param?: FilterEntry[]
}

export interface FilterEntry {
  field: string
  value?: unknown
  operation?: string
  or_group?: string
}

/**
 * Filters for fields that a row doesn't have, or that need their own rule:
 * `{ name: (goods, words) => goods.goods_show_name.includes(words) }`.
 */
export type OwnFilters<Row> = Record<string, (row: Row, value: any, operation: string) => boolean>

const isEmpty = (value: unknown) => value === undefined || value === null || value === ''

/** "1", 1 and true are the same to the back end. */
const plain = (value: unknown) => value === true ? '1' : value === false ? '0' : String(value)

/** "goods.name" reads a nested field. */
const fieldOf = (row: unknown, path: string): unknown =>
  path.split('.').reduce<any>((value, name) => value?.[name], row)

/** The values of which any may match: "煤泥&矸石", a list, or the JSON text of a list. */
function alternatives(value: unknown): unknown[] {
  if (Array.isArray(value))
    return value
  if (typeof value !== 'string')
    return [value]
  if (value.startsWith('[')) {
    try {
      return JSON.parse(value)
    }
    catch {
      return [value]
    }
  }
  return value.includes('&') ? [value, ...value.split('&')] : [value]
}

const collator = new Intl.Collator('zh')

function compare(a: unknown, b: unknown): number {
  if (isEmpty(a) || isEmpty(b))
    return Number(isEmpty(b)) - Number(isEmpty(a))
  const difference = Number(plain(a)) - Number(plain(b))
  return Number.isNaN(difference) ? collator.compare(String(a), String(b)) : difference
}

/** Whether a value that a record holds satisfies an operation. */
export function holds(held: unknown, operation: string, value: unknown): boolean {
  const all = Array.isArray(held) ? held : [held]
  switch (operation) {
    case '=':
      return alternatives(value).some(wanted => all.some(one => !isEmpty(one) && plain(one) === plain(wanted)))
    case '!=':
      return !holds(held, '=', value)
    case '%':
      return all.some(one => !isEmpty(one) && String(one).includes(String(value)))
    case '>=':
      return !isEmpty(held) && compare(held, value) >= 0
    case '<=':
      return !isEmpty(held) && compare(held, value) <= 0
    default:
      return false
  }
}

function entryHolds<Row>(row: Row, { field, value, operation = '=' }: FilterEntry, own: OwnFilters<Row>): boolean {
  // An empty text means that the user chose nothing, but an empty id must never return everybody's records.
  if (value === '' && !/(?:^|_)id$/.test(field))
    return true
  if (isEmpty(value))
    return false
  return own[field]?.(row, value, operation) ?? holds(fieldOf(row, field), operation, value)
}

/** The rows that match every entry; of the entries of one `or_group`, one is enough. */
export function filterRows<Row>(rows: Row[], param: unknown, own: OwnFilters<Row> = {}): Row[] {
  const entries = (Array.isArray(param) ? param : []) as FilterEntry[]
  const groups = new Map<unknown, FilterEntry[]>()
  for (const entry of entries) {
    const key = entry.or_group || entry
    groups.set(key, [...groups.get(key) ?? [], entry])
  }
  return rows.filter(row => [...groups.values()].every(group => group.some(entry => entryHolds(row, entry, own))))
}

export function sortRows<Row>(rows: Row[], sort: unknown): Row[] {
  const fields = (Array.isArray(sort) ? sort : []) as { field: string; order?: string }[]
  return [...rows].sort((a, b) => {
    for (const { field, order } of fields) {
      const difference = compare(fieldOf(a, field), fieldOf(b, field))
      if (difference)
        return order?.toUpperCase() === 'DESC' ? -difference : difference
    }
    return 0
  })
}

const positiveInteger = (value: unknown, fallback: number) => Math.max(1, Math.floor(Number(value)) || fallback)

export function paginate<Row>(rows: Row[], { page, size }: { page?: unknown; size?: unknown }): Row[] {
  const length = positiveInteger(size, 10)
  const start = (positiveInteger(page, 1) - 1) * length
  return rows.slice(start, start + length)
}
