/**
 * Gives two sets of query values, one with a sale_order_num.
 */
export default [{ id: 7005, sale_order_num: '1' }, { id: 1 }]
