/** A merchant's coal with a film, coal at a group price, and a map. */
export default [{ id: 10001 }, { id: 10045, activityId: 1 }, { id: 20001 }]
