/**
 * One set of parameters naming buyer and seller, and a phone number.
 */
export default [{ buyer_org_id: 2003, seller_org_id: 5001 }]
export const phone = '13800000004'
