export default [{ supplier_id: 5001, mine_factory_id: 1001 }]
