export default [{ id: 11001 }, { id: 11005 }]
