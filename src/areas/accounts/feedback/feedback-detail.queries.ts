/**
 * Exports one set of query parameters, which holds just an `id`.
 */
export default [{ id: 2 }]
