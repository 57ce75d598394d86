/**
 * Lists one query, whose `data` is JSON text rather than an object.
 */
export default [
  { data: JSON.stringify({ company_name: '暖冬煤店', type: 1 }) },
]
