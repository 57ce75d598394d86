export default [{ title: 'CCTD价格走势', type: 3 }, { title: '北港报价走势', type: 4 }]
