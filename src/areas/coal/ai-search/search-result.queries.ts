export default [
  { state: 'goods', params: JSON.stringify({ productType: '块煤', blockType: '六零块,四九块', calorificRange: '5000-' }) },
  { mineFactoryType: '煤矿', mineFactoryId: 1001 },
]
