/**
 * Gives one query, which sets `tabCurrent` to the number 4.
 */
export default [{ tabCurrent: 4 }]
