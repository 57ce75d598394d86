export default [
  { goods_detailed_order_id: 8059, goods_id: 1, seller_org_id: 1, goods_show_name: '大禾塔大八零 5450大卡' },
  { pageType: 'view', goods_detailed_order_id: 8055 },
  { pageType: 'edit', goods_detailed_order_id: 8055, goods_show_name: '大禾塔大八零 5450大卡' },
]
