export default [{ data: { id: 10042, block_type: '三六籽', supplier_name: '鄂尔多斯市阿淖林矿业有限公司', mining_area: '达拉特', two_vote_price: 655, two_vote_gains: 0 }, type: 'two' }]
