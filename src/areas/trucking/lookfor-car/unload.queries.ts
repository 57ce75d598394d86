/**
 * Two parameter sets that differ in their title.
 */
export default [{ title: '装货' }, { title: '卸货' }]
