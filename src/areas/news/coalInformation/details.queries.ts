/**
 * Holds one query, with 20000 as its `id`.
 */
export default [{ id: 20000 }]
