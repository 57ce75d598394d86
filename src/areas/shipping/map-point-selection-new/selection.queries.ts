/**
 * Holds one parameter set: a position as longitude and latitude numbers.
 */
export default [{ lng: 109.781, lat: 39.608 }]
