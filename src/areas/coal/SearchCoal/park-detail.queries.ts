/**
 * One query for a park, identified by kind and `id`.
 */
export default [{ coaltype: '园区', id: 6001 }]
