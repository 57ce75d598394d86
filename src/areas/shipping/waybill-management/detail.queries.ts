export default [{ id: 72030 }]
