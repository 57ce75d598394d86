/** The query for goods of one type, as the home page first shows them. */
export const goodsQuery = (productType: string) => ({
  page: 1,
  size: 10,
  param: [{ field: 'product_type', value: productType }],
  sort: [{ field: 'total_weight', order: 'DESC' as const }],
})

export const firstProductType = '原粉煤&籽煤'
