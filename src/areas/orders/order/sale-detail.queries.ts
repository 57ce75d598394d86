/**
 * Gives five sets of query values, two of them with after_sale.
 */
export default [{ id: 70131 }, { id: 70131, after_sale: 'show' }, { id: 70111, after_sale: 'edit' }, { id: 70071 }, { id: 1 }]
