/** The public name of the carriers' platform. */
export const carrierPlatform = 'Dravonet'

/** Codes of the carriers' platform. */
export const goodsCategoryOptions = [
  { value: '0100', label: '煤炭及制品' },
  { value: '0300', label: '金属矿石' },
  { value: '0400', label: '钢铁' },
  { value: '0500', label: '矿建材料' },
  { value: '0600', label: '水泥' },
  { value: '0700', label: '木材' },
  { value: '0800', label: '非金属矿石' },
  { value: '0900', label: '化肥及农药' },
  { value: '1000', label: '盐' },
  { value: '1100', label: '粮食' },
  { value: '1200', label: '机械、设备、电器' },
  { value: '1300', label: '轻工原料及制品' },
  { value: '1400', label: '有色金属' },
  { value: '1500', label: '轻工医药产品' },
  { value: '1601', label: '鲜活农产品' },
  { value: '1602', label: '冷藏冷冻货物' },
  { value: '1701', label: '商品汽车' },
  { value: '1700', label: '其他' },
] as const

export type GoodsClassCode = typeof goodsCategoryOptions[number]['value']

export const defaultGoodsCategoryCode: GoodsClassCode = '0100'

export const vehicleTypeOptions = [
  { value: 'A', label: '车型不限' },
  { value: 'B', label: '中翻车' },
  { value: 'C', label: '后翻车' },
  { value: 'D', label: '侧翻车' },
  { value: 'Z', label: '其他' },
] as const

export type VehicleTypeCode = typeof vehicleTypeOptions[number]['value']

export const anyVehicle: VehicleTypeCode = 'A'

/** Which weight is used to calculate the freight charge. */
export const SettlementTonsRule = { 收货吨重: 1, 按最小: 2, 发货吨重: 3 } as const

/** In the order in which forms offer them. */
export const settlementModes = ['按最小', '收货吨重', '发货吨重'] as const satisfies (keyof typeof SettlementTonsRule)[]
