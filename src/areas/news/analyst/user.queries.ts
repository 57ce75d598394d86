/**
 * Lists a single query object, whose `id` is 701.
 */
export default [{ id: 701 }]
