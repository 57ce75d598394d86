/**
 * Gives three sets of query values: one without a pageType, one to view, one to edit.
 */
export default [
  { goods_detailed_order_id: 70111, goods_id: 1, seller_org_id: 1, goods_show_name: '额仁朔水洗袋装五八块 5500大卡' },
  { pageType: 'view', goods_detailed_order_id: 70131 },
  { pageType: 'edit', goods_detailed_order_id: 70131, goods_show_name: '石澜塔五八块 5750大卡' },
]
