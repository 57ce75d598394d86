/**
 * Gives three sets of query values, each with another tabCurrent.
 */
export default [{ tabCurrent: 0 }, { tabCurrent: 3 }, { commerce_type: '地图', tabCurrent: 5 }]
