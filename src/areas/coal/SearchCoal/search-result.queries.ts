/**
 * Two search queries, one with words and one with empty text.
 */
export default [{ content: '朔澜' }, { content: '' }]
