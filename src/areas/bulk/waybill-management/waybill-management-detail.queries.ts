/**
 * One set of parameters with an id, and a phone number.
 */
export default [{ id: 2150 }]
export const phone = '13800000004'
