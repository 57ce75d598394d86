/**
 * A single parameter set that holds only an id.
 */
export default [{ id: 7303 }]
