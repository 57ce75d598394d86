/** A goods of the platform, one of a merchant, screened coal, a map, and one that was taken down. */
export default [{ id: 10001 }]
