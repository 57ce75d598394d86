const lump = { id: 10032, block_type: '大块', coal_grade: 'Kalvora一等精煤', produce_type: '筛选', calorific_value: 5800, one_vote_price: 680, two_vote_price: 755, one_vote_gains: 15 }

export default [{ data: { supplier_id: 1003, supplier_name: '鄂尔多斯市查砺尔矿业有限公司', produce_status: '正常生产', mining_area: '准格尔', productList: { 一等精煤: [lump] } } }, {}]
