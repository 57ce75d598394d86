export default [{ id: 7037, sale_order_num: '1' }, { id: 1 }]
