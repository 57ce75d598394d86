/**
 * The controls play everybody who isn't the buyer: the seller who confirms, the weighbridge, the bank, the reviewer.
 * An area declares them beside its records:
 *
 *   control('卖货订单', {
 *     rows: () => orders.all(),
 *     title: order => `${order.order_number} ${order.goods_name}`,
 *     state: order => order.status,
 *     actions: {
 *       确认订单: { when: order => order.status === '待确认', run: order => orders.change(order.id, { status: '待支付' }) },
 *       退回修改: { asks: '退回原因', run: (order, reason) => … },
 *     },
 *   })
 *
 * People use the page at /control. Tests send JSON to the same addresses:
 *
 *   POST /control/do       { group: '卖货订单', id: 1001, action: '确认订单', text?: '…' }
 *   POST /control/sign-in  { phone: '13800000003' }      answers the user with the token
 *   POST /control/next     { path: '/sale_order/add_sale_order', hold?: true, slow?: 3000, refuse?: '库存不足', status?: 503, lose?: true }
 *                          `lose` lets the call take effect and breaks its answer off; `times` (1) says for how many calls;
 *                          answers its `id`, and { forget: id } takes it back
 *   POST /control/fill     { rows: 33 }      every list that isn't empty has so many, with copies behind its own
 *   POST /control/clock    { now: '2027-01-03 08:00:00' } or { forward: 90 } in minutes, or {} for the real time
 *   POST /control/reset    begins anew
 *   GET  /control/records         the names of all collections
 *   GET  /control/records/:name   the records of one
 */
import type { Id } from './records'

export interface Action<Row> {
  /** Whether the row can take this step now; always, when missing. */
  when?: (row: Row) => boolean
  /** The question for a text that the step takes. */
  asks?: string
  /** May answer a `refuse(…)`. */
  run: (row: Row, text: string) => unknown
}

export interface Control<Row> {
  /** Newest last, as collections keep them. */
  rows: () => Row[]
  title: (row: Row) => string
  state?: (row: Row) => string
  actions?: Record<string, Action<Row>>
}

export const controls = new Map<string, Control<any>>()

export function control<Row extends { id: Id }>(group: string, declared: Control<Row>) {
  controls.set(group, declared)
}
