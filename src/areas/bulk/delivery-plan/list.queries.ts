/**
 * An empty set of parameters, one with a contract number, and a phone number.
 */
export default [{}, { contract_num: '0103' }]
export const phone = '13800000004'
