export default [{ id: 8054 }, { id: 8054, after_sale: 'show' }, { id: 8059, after_sale: 'edit' }, { id: 8073 }, { id: 1 }]
