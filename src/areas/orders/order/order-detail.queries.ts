/**
 * Sample queries that open the page for three order ids.
 */
export default [{ id: 7019 }, { id: 7122 }, { id: 1 }]
