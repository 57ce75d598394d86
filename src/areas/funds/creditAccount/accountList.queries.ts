/**
 * A single query object that has only the id 1.
 */
export default [{ id: 1 }]
