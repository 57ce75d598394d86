import type { PaymentChannel } from '@/api/records/freight-network'

import { kilometres } from '../../map/geography'

/** This area has the shippers' cargo, the trucks' trips, the contracts with the carriers' platform and the payments through it. */

/** The terms that a driver accepts. Trips keep a copy, so a new price is only valid for new trips. */
export interface Cargo {
  id: number
  company_id: number
  channel: PaymentChannel
  goods_name: string
  /** Yuan per ton. */
  price: number
  /** Which weight the freight is paid for. */
  settlement: '按最小' | '收货吨重' | '发货吨重'
  from: CargoPlace
  to: CargoPlace
  published: number
  vehicles: number
}

export interface CargoPlace {
  province: string
  city: string
  district: string
  latitude: number
  longitude: number
  name: string
  address: string
}

const place = (name: string, province: string, city: string, district: string, address: string, latitude: number, longitude: number): CargoPlace =>
  ({ name, province, city, district, address, latitude, longitude })

const places = {
  mine: place('朔澜煤业1号磅房', '内蒙古自治区', '鄂尔多斯市', '准格尔旗', '薛家湾镇矿区西路18号', 39.8653, 111.2402),
  yard: place('罕台物流园A区', '内蒙古自治区', '鄂尔多斯市', '东胜区', '罕台镇物流大道1号', 39.7892, 109.8735),
  shaft: place('锦界煤台', '陕西省', '榆林市', '神木市', '锦界镇工业大道66号', 38.7412, 110.1735),
  port: place('曹妃甸料场', '河北省', '唐山市', '曹妃甸区', '工业区钢厂东路12号', 39.2734, 118.4603),
  heat: place('包头热电厂', '内蒙古自治区', '包头市', '昆都仑区', '储煤场南门', 40.6421, 109.8383),
  plant: place('清徐焦化三号院', '山西省', '太原市', '清徐县', '焦化园区三号院', 37.6073, 112.3585),
}

const day = 24 * 3_600_000

/** The sample cargo. On the older channel, none is still offered. */
export const firstCargo = (now: number): (Cargo & { isOffered: boolean })[] => ([
  [7101, 2003, 'ZUR', '朔澜 5500大卡沫煤', 186.5, '按最小', 'mine', 'port', 40, 6, true],
  [7102, 2003, 'ZUR', '锦界 三八块', 142, '收货吨重', 'shaft', 'heat', 20, 12, true],
  [7103, 2003, 'LEGACY', '罕台 面煤', 96, '按最小', 'yard', 'heat', 15, 16, false],
  [7104, 2003, 'ZUR', '朔澜 籽煤', 158.8, '按最小', 'mine', 'plant', 10, 0.1, true],
  [7105, 2003, 'ZUR', '锦界 沫煤', 205, '发货吨重', 'shaft', 'port', 8, 38, false],
  [7106, 2004, 'ZUR', '罕台 中块', 128, '按最小', 'yard', 'plant', 12, 4, true],
] as const).map(([id, company_id, channel, goods_name, price, settlement, from, to, vehicles, daysAgo, isOffered]) =>
  ({ id, company_id, channel, goods_name, price, settlement, from: places[from], to: places[to], vehicles, published: now - daysAgo * day, isOffered }))

/** The distance by road, in kilometres. */
export const distanceOf = ({ from, to }: Cargo) => Math.round(kilometres(from, to) * 1.25)
