/**
 * Exports two sets of query parameters: an empty one and a `quotationType`.
 */
export default [{}, { quotationType: '籽煤' }]
