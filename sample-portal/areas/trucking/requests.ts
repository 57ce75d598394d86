import type { TransportOrder } from '@/api/records/trucking'
import { fullAddress } from '@/utils/places/full-address'
import { moment, timeOf } from '../../clock'
import { mobileNumber, personName } from '../../names'
import { Random } from '../../random'
import { collection, now } from '../../records'
import { readRecord } from '../../texts'
import { firstCargo } from '../shipping/cargo'
import type { Cargo, CargoPlace } from '../shipping/cargo'

/**
 * Cargo that companies want to send: requests for trucks ("想找车") and loads offered on the carriers' platform ("网络货运").
 * The number of missing trucks is calculated from the trips and not stored here.
 */
export interface TruckRequest extends Omit<TransportOrder, 'transport_status_other' | 'remain_vehicle_num' | 'cancel_other_btn' | 'transport_details_other_btn' | 'transportTrafficList'> {
  id: number
  order_type: '想找车' | '网络货运'
  seller_org_id: number
  /** The app's own id for the request, by which a repeated call is recognised. */
  sent_as?: string
  /** What was sent with this id, as JSON. */
  sent?: string
}

const place = (name: string, province: string, city: string, district: string, address: string, latitude: number, longitude: number): CargoPlace =>
  ({ name, province, city, district, address, latitude, longitude })

const places = {
  mine: place('朔澜煤业2号磅房', '内蒙古自治区', '鄂尔多斯市', '准格尔旗', '薛家湾镇矿区西路20号', 39.8661, 111.2388),
  park: place('罕台物流园B区', '内蒙古自治区', '鄂尔多斯市', '东胜区', '罕台镇物流大道9号', 39.7875, 109.8702),
  shaft: place('锦界煤台', '陕西省', '榆林市', '神木市', '锦界镇工业大道66号', 38.7412, 110.1735),
  port: place('曹妃甸12号料场', '河北省', '唐山市', '曹妃甸区', '工业区钢厂东路12号', 39.2734, 118.4603),
  heat: place('热电厂储煤场', '内蒙古自治区', '包头市', '昆都仑区', '民族西路储煤场南门', 40.6421, 109.8383),
  plant: place('清徐焦化三号院', '山西省', '太原市', '清徐县', '焦化园区三号院', 37.6073, 112.3585),
}

/** The fields for the place where the cargo is loaded. */
export const start = (place: CargoPlace) => ({
  short_name_start_address: place.name,
  start_address: place.city,
  start_address_details: fullAddress(place),
  start_address_json: JSON.stringify({ ...place, remark: place.name }),
})

export const end = (place: CargoPlace) => ({
  short_name_end_address: place.name,
  end_address: place.city,
  end_address_details: fullAddress(place),
  end_address_json: JSON.stringify({ ...place, remark: place.name }),
})

function people(id: number) {
  const random = new Random(`truck request ${id}`)
  const person = () => ({ name: personName(random), phone: mobileNumber(random) })
  const [loads, unloads] = [person(), person()]
  return { seller_org_name: loads.name, seller_org_phone: loads.phone, buyer_org_name: unloads.name, buyer_org_phone: unloads.phone }
}

const firstRequests = (): TruckRequest[] => ([
  [7301, 2003, '待接单', 'shaft', 'plant', '锦界三八块', 172, 4, 26],
  [7302, 2003, '已取消', 'park', 'heat', '面煤', 68, 6, 21],
  [7303, 2003, '待接单', 'mine', 'port', '5500大卡沫煤', 188, 10, 2],
  [7304, 2003, '待发布', 'mine', 'heat', '水洗籽煤', 92, 3, 0.2],
  [7305, 2002, '待接单', 'shaft', 'heat', '中块', 118, 2, 8],
  [7306, 2004, '待认领', 'park', 'port', '洗精煤', 205, 20, 0.1],
] as const).map(([id, seller_org_id, transport_status, from, to, goods_name, transport_price, require_vehicle_num, daysAgo]) => {
  const random = new Random(`terms ${id}`)
  return {
    id,
    seller_org_id,
    order_type: '想找车',
    transport_status,
    create_time: moment(-60 * 24 * daysAgo),
    ...start(places[from]),
    ...end(places[to]),
    ...people(id),
    goods_name,
    require_vehicle_num,
    load_price: random.pick(['50', '80', '']),
    unload_price: random.pick(['50', '30', '']),
    load_unload: random.pick(['秒装秒卸', '半天左右装走', '一天']),
    allowable_loss: random.pick([0, 100, 150]),
    settlement_type: random.pick(['转账打卡', '现金支付']),
    settlement_time: random.pick(['24小时以内', '72小时以内']),
    transport_price_type: '一口价',
    transport_price,
    ...transport_status === '已取消' && { cancel_reason: '没有司机接单' },
  }
})

const offered = ({ id, company_id, from, to, goods_name, price, settlement, vehicles, published, isOffered }: Cargo & { isOffered: boolean }): TruckRequest => ({
  id,
  seller_org_id: company_id,
  order_type: '网络货运',
  transport_status: isOffered ? '已发布' : '已下架',
  create_time: timeOf(new Date(published)),
  ...start(from),
  ...end(to),
  ...people(id),
  goods_name,
  require_vehicle_num: vehicles,
  settlement_type: settlement,
  transport_price: price,
})

export const requests = collection<TruckRequest>('truck requests', () => [...firstCargo(now().getTime()).map(offered), ...firstRequests()])

/** The terms that a driver who takes the request agrees to. */
export function cargoOf({ id, seller_org_id, order_type, goods_name, transport_price, settlement_type, require_vehicle_num, create_time, ...request }: TruckRequest): Cargo {
  const readPlace = (json: string | undefined, name: string | undefined, details: string): CargoPlace =>
    ({ province: '', city: '', district: '', latitude: 0, longitude: 0, address: details, ...readRecord(json), name: name || details })
  return {
    id,
    company_id: seller_org_id,
    channel: order_type === '网络货运' ? 'ZUR' : 'LEGACY',
    goods_name,
    price: Number(transport_price),
    settlement: settlement_type === '按最小' || settlement_type === '发货吨重' ? settlement_type : '收货吨重',
    from: readPlace(request.start_address_json, request.short_name_start_address, request.start_address_details),
    to: readPlace(request.end_address_json, request.short_name_end_address, request.end_address_details),
    published: new Date(create_time).getTime(),
    vehicles: require_vehicle_num,
  }
}
