/**
 * Exports two sets of query parameters: an empty one and an `id`.
 */
export default [{}, { id: 20031 }]
