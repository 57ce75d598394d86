export default [{}, { type: 'vip' }]
