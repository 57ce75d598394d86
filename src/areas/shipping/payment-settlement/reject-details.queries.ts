/**
 * Exports a list with one query object, whose `id` is 72012.
 */
export default [{ id: 72012 }]
