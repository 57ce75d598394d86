export default [{ id: 11001 }]
