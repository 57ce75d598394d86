/**
 * One set of parameters that holds a numeric id.
 */
export default [{ id: 2159 }]
