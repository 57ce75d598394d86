/**
 * The controls stand in for everybody but the buyer: the seller who confirms, the weighbridge, the bank, the reviewer.
 * An area declares them beside its records:
 *
 *   control('卖货订单', {
 *     rows: () => orders.all(),
 *     title: order => `${order.order_number} ${order.goods_name}`,
 *     state: order => order.status,
 *     actions: {
 *       确认订单: { when: order => order.status === '待确认', run: order => orders.change(order.id, { status: '待支付' }) },
 *       退回修改: { question: '退回原因', run: (order, reason) => … },
 *     },
 *   })
 *
 * People use the page at /control. Tests send JSON to the same addresses:
 *
 *   POST /control/do       { group: '卖货订单', id: 1001, action: '确认订单', text?: '…' }
 *   POST /control/sign-in  { phone: '13800000003' }      returns the user with the token
 *   POST /control/next     { path: '/sale_order/add_sale_order', hold?: true, slow?: 3000, refuse?: '库存不足', status?: 503,
 *                            lose?: true, times?: 2 }
 *                          `lose`: the call takes effect, but its response breaks off; `times`: for how many calls, 1 by default.
 *                          Returns an `id`; { forget: id } cancels the fault
 *   POST /control/fill     { rows: 33 }      paged lists that aren't empty get this many rows, with copies if they have too few
 *   POST /control/clock    { now: '2027-01-03 08:00:00' } or { forward: 90 } in minutes, or {} for the real time
 *   POST /control/reset    starts again with the sample records
 *   GET  /control/records         the names of all collections
 *   GET  /control/records/:name   the records of one collection
 */
import type { Id } from './records'

export interface Action<Row> {
  /** Whether the action is possible for this row now. By default it always is. */
  when?: (row: Row) => boolean
  /** The question to the user, for an action that needs a text. */
  question?: string
  /** May return a `refuse(…)`. */
  run: (row: Row, text: string) => unknown
}

export interface Control<Row> {
  /** The page shows them in reverse order, since collections add new records at the end. */
  rows: () => Row[]
  title: (row: Row) => string
  state?: (row: Row) => string
  actions?: Record<string, Action<Row>>
}

export const controls = new Map<string, Control<any>>()

export function control<Row extends { id: Id }>(group: string, declared: Control<Row>) {
  controls.set(group, declared)
}
