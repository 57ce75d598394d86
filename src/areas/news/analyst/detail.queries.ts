/**
 * Supplies one set of query values, with 71000 as the `id`.
 */
export default [{ id: 71000 }]
