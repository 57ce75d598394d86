export default [{ mode: 'select', selectedId: 'C20031' }]
