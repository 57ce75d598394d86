/**
 * Three queries for posts, two of them with the same `userId`.
 */
export default [{ id: 61540, userId: 1011 }, { id: 61601, userId: 1003 }, { id: 61603, userId: 1003 }]
