/**
 * One set of parameters that holds a numeric supplier id.
 */
export default [{ supplier_id: 5001 }]
