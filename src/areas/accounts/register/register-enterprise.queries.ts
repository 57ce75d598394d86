/**
 * Exports two sets of query parameters: a `pageFrom` and a `company_id`.
 */
export default [
  { pageFrom: 'goodsDetails' },
  { company_id: 2006 },
]
