/**
 * One set of parameters with a numeric id, and a phone number.
 */
export default [{ id: 107 }]
export const phone = '13800000004'
