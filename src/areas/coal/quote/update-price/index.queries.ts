export default [{ supplier_id: 5001, mine_factory_id: 1002 }]
export const phone = '13800000004'
