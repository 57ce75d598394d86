/*
 * Checks when a buyer may confirm a receipt: the fields of each row override an order and a truck
 * that could be confirmed, so a false result comes from that row.
 */
import { expect, it } from 'vitest'
import type { BillListQuery } from './receipts'
import { canConfirmReceipt } from './receipts'

const onRoad = { id: 1, goods_id: 1, goods_name: '', order_status: '运输中' }

// An explicit undefined replaces the default status in the spread, whereas a missing field keeps
// it.
it.each<[BillListQuery, object, boolean]>([
  [{}, {}, true],
  [{ buy_order_status: '已完成' }, {}, false],
  [{ buy_order_status: undefined }, {}, false],
  [{}, { order_status: '待评价' }, false],
  [{}, { order_status: '已完成' }, false],
  [{ order_type: 'B2B', trade_type: '一票到厂' }, {}, false],
  [{ order_type: 'C2C', trade_type: '一票到厂' }, {}, true],
  [{ commerce_type: '大宗' }, { purchase_way: '库存发货' }, false],
  [{ commerce_type: '块煤' }, { purchase_way: '库存发货' }, true],
])('the buyer of %o confirms %o: %s', (order, bill, yes) =>
  expect(canConfirmReceipt({ buy_order_status: '待收货', ...order }, { ...onRoad, ...bill })).toBe(yes))
