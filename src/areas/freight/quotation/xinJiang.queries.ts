/**
 * Two query objects, one empty and one with `tabIndex` 1.
 */
export default [{}, { tabIndex: 1 }]
