export default [{ id: 73001 }, { id: 73002 }]
