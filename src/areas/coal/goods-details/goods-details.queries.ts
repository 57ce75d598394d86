/** A merchant's coal with a video, coal at a group price, and a map. */
export default [{ id: 102822 }, { id: 101001, activityId: 1 }, { id: 20001 }]
