export default [{}, { id: 7101 }]
