/**
 * Gives one set of query values, all strings, even the price.
 */
export default [{ goodsId: '101001', orderId: '1001', price: '12.5' }]
