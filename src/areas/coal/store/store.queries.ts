/**
 * One query, which names the store by a numeric `seller_id`.
 */
export default [
  { seller_id: 5001 },
]
