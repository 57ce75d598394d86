/**
 * Exports two sets of page parameters that differ only in title.
 */
export default [{ title: '想找车' }, { title: '找车历史' }]
