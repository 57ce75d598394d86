/**
 * Opens the third video on page 1, like `playerPosition(2, 10)`.
 */
export default [{ type: '推荐', id: 8000, page: 1, size: 10, index: 2 }]
