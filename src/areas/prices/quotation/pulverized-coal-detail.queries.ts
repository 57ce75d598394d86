const price = {
  id: 10163,
  supplier_id: 1016,
  supplier_name: '鄂尔多斯市纳林霁矿业有限公司',
  mining_area: '准格尔',
  block_type: '原煤',
  calorific_value: 5350,
  moisture_value: 15.6,
  sulfur_value: 0.53,
  one_vote_price: 390,
  two_vote_price: 435,
  one_vote_gains: -10,
  two_vote_gains: -10,
  update_time: '2026-12-24 08:00:00',
}

export default [{ data: price, type: 'one' }, { data: price, type: 'two' }, {}]
