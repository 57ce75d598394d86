/**
 * Exports one set of query parameters: a mobile number and `retryAfter`.
 */
export default [{ mobile: '13800000003', retryAfter: 60 }]
