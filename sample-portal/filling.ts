import type { FilterEntry } from './query'
import { paginate } from './query'
import type { Id } from './records'
import { collection } from './records'

/**
 * Many lists have too few sample records for a second page. With a filling, set at /control/fill, paged lists that aren't empty
 * get `rows` rows.
 */
export const fillings = collection<{ id: Id; rows: number }>('fillings')

/** How many rows of each filled list were requested, by path. */
const readings = collection<{ id: string; read: number }>('readings')

/** Handles a call with `run`. If there is a filling, copies of the rows fill up a paged list, each with its own id. */
export async function fill(path: string, body: any, run: (body: any) => unknown): Promise<unknown> {
  const filling = fillings.all()[0]
  const { page = body.pageNo, size = body.pageSize, param = [] } = body
  const isOne = size === 1 || param.some?.(({ field }: FilterEntry) => field === 'id')
  if (!filling || !page || isOne)
    return run(body)

  const answer = await run({ ...body, page: 1, pageNo: 1, size: 9999, pageSize: 9999 }) as any
  const list = [answer, answer?.data].find(nameOfRows)
  const name = nameOfRows(list)
  if (!name)
    return answer
  const found = list[name]
  if (!found.length)
    return answer
  const length = filling.rows
  const rows = Array.from({ length }, (_, place) => copy(found[place % found.length], Math.floor(place / found.length)))
  readings.add({ id: path, read: Math.max(readings.get(path)?.read ?? 0, page * size) })
  list[name] = paginate(rows, { page, size })
  for (const [name, value] of Object.entries({ count: length, total: length, total_page: Math.ceil(length / size) })) {
    if (name in list)
      list[name] = value
  }
  return answer
}

const nameOfRows = (list: any) => ['results', 'records', 'targetList'].find(name => Array.isArray(list?.[name]))

const copy = (row: any, number: number) => number && row.id
  ? { ...row, id: typeof row.id === 'number' ? row.id + number * 1e8 : `${row.id}-${number}` }
  : row
