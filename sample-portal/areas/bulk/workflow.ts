import type { BulkOperationLogEntry, StatusCounts } from '@/api/records/bulk-trade'
import { formatMoney } from '@/utils/format-money'
import { moment } from '../../clock'
import type { Action } from '../../control'
import { answer, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { filterRows } from '../../query'
import { companies } from '../accounts/companies'
import { suppliers } from '../coal/suppliers'
import type { Side, Step } from './steps'
import { statusOf } from './steps'

/** What all records of bulk trade have: two sides, a state and a log with the newest entry first. */
export interface Deal {
  id: number
  seller_org_id: number
  buyer_org_id: number
  state: string
  log: BulkOperationLogEntry[]
}

/** Whether the caller is on this side of the deal: merchants sell, the current company buys. */
export const isOn = (side: Side, { user, company }: UserCall, deal: Deal) =>
  side === 'seller' ? user.supplier_id === deal.seller_org_id : company?.id === deal.buyer_org_id

export const isOwn = (call: UserCall) => (deal: Deal) => isOn('seller', call, deal) || isOn('buyer', call, deal)

export const entry = (operate_name: string, operate_type: string, remark = '', operate_time: string | number = moment()): BulkOperationLogEntry =>
  ({ operate_name, operate_time, operate_type, remark })

/** Notes in the log who has created the record. */
export function madeBy<Row extends Deal>(person: string, row: Row): Row {
  row.log[0]!.operate_name = person
  return row
}

/** Who acts for a side in sample records and at /control, where nobody is signed in. */
export const personOf = (side: Side, deal: Pick<Deal, 'seller_org_id' | 'buyer_org_id'>) =>
  side === 'seller' ? suppliers.get(deal.seller_org_id)!.contact : companies.get(deal.buyer_org_id)!.custname

/** The number in a typed weight or price; undefined unless it is above zero. */
export function amountIn(typed: unknown): number | undefined {
  const text = String(typed ?? '').trim()
  return /^\d+(?:\.\d*)?$/.test(text) && Number(text) > 0 ? Number(text) : undefined
}

const sideNames = { seller: '卖家', buyer: '买家' }

interface Kind<Row extends Deal, Name extends string> {
  noun: string
  records: { all: () => Row[]; get: (id: unknown) => Row | undefined }
  steps: Record<Name, Step>
  /** What a step does besides changing the state. If it is impossible, it changes nothing and returns the reason. */
  work?: { [name in Name]?: (row: Row, payload: any) => string | void }
  /** The yuan that are frozen or paid, for the step's message: the amount may have changed since the user opened the page. */
  moved?: { [name in Name]?: (row: Row) => number }
}

/** Makes the endpoints and controls for the steps of one kind of record. */
export function workflow<Row extends Deal, Name extends string>({ noun, records, steps, work = {}, moved = {} }: Kind<Row, Name>) {
  const isPossible = (name: Name, row: Row) => steps[name].from.includes(row.state)

  function take(name: Name, row: Row, person: string, payload: { remark?: string; reason?: string } = {}) {
    const { by, to, done, unlogged } = steps[name]
    if (!isPossible(name, row))
      return refuse(`${noun}${statusOf(row.state, by)}，不能${name}`)
    const obstacle = work[name]?.(row, payload)
    if (obstacle)
      return refuse(obstacle)
    row.state = to
    if (!unlogged)
      row.log.unshift(entry(person, name, payload.reason || payload.remark))
    const yuan = moved[name]?.(row)
    return answer(null, yuan === undefined ? done : `${done}¥${formatMoney(yuan)}`)
  }

  return {
    isPossible,
    take,
    /** An endpoint for a step, which only the right side may take. `choose` is the step, or finds it for the record. */
    call: (choose: Name | ((row: Row) => Name)) => (call: UserCall) => {
      const payload = { ...call.query, ...call.body }
      const row = records.get(payload.id)
      if (!row || !isOwn(call)(row))
        return refuse(`${noun}不存在`)
      const name = typeof choose === 'string' ? choose : choose(row)
      return isOn(steps[name].by, call, row) ? take(name, row, call.user.name, payload) : refuse(`只有${sideNames[steps[name].by]}才能${name}`)
    },
    /** A button for each step at /control. `questions` has the question for steps that need a text, and turns the text into the step's data. */
    actions: (questions: { [name in Name]?: [question: string, payload: (text: string, row: Row) => object] } = {}): Record<string, Action<Row>> =>
      Object.fromEntries(Object.keys(steps).map((key) => {
        const name = key as Name
        const [question, payload] = questions[name] ?? []
        return [sideNames[steps[name].by] + name, {
          when: (row: Row) => isPossible(name, row),
          question,
          run: (row: Row, text: string) => take(name, row, personOf(steps[name].by, row), payload?.(text, row)),
        }]
      })),
  }
}

/** How many of a side's records have each status, filtered like its list. */
export function countsBy<Row extends object>(rows: Row[], status: keyof Row, words: string[], { key_word, ...side }: any): StatusCounts {
  const found = filterRows(rows, [
    ...Object.entries(side).map(([field, value]) => ({ field, value })),
    ...words.map(field => ({ field, operation: '%', value: key_word ?? '', or_group: 'words' })),
  ])
  const count = (text: string) => found.filter(row => row[status] === text).length
  return { PendingSign: count('待签约'), PendingConfirm: count('待确认'), InProgress: count('进行中'), Completed: count('已完成'), Cancelled: count('已取消') }
}
