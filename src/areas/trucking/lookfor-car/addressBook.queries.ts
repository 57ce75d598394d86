/**
 * One parameter set for loading, one for unloading.
 */
export default [{ type: '装货' }, { type: '卸货' }]
