/**
 * Queries for stations, two without `search` and one with it true.
 */
export default [{ coaltype: '集运站', id: 7001 }, { coaltype: '集运站', id: 7014 }, { coaltype: '集运站', id: 7002, search: true }]
