export default [{}, { id: 7001 }]
