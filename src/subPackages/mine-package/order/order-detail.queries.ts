export default [{ id: 7046 }, { id: 7001 }, { id: 1 }]
