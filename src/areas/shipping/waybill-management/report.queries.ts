export default [{}, { id: '72012', reportType: '卸货' }]
