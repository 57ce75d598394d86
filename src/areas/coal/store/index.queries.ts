/**
 * Two queries that differ only in the supplier's id.
 */
export default [
  { supplier_id: 5001 },
  { supplier_id: 5002 },
]
