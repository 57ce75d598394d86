/**
 * Two alternative sets of parameters, each with a numeric id.
 */
export default [{ id: 5 }, { id: 4 }]
