/**
 * Two queries: an empty one, and one with words in `content`.
 */
export default [{}, { content: '大块' }]
