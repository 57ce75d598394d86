/**
 * One query, which names a single video by its id.
 */
export default [{ id: 8000 }]
