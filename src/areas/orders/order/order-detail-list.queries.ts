/**
 * Sample orders: a B2B one that is picked up, a C2C one that is delivered.
 */
export default [
  { id: 7009, order_type: 'B2B', trade_type: '自提', buy_order_status: '待收货', commerce_type: '块煤' },
  { id: 7010, order_type: 'C2C', trade_type: '一票到厂', buy_order_status: '待收货', commerce_type: '块煤' },
]
