/**
 * One sample query, with a price and two organization ids.
 */
export default [{ price: 1200, buyer_org_id: 2003, seller_org_id: 5001 }]
