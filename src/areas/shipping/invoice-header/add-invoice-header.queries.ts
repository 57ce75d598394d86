export default [{}, { id: 31 }]
