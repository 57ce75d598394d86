import type { EarlierPlace, NewTransportOrder, TransportOrder, TransportOrderStatus, ZurAddress, ZurSource } from '@/api/records/trucking'
import { fullAddress } from '@/utils/places/full-address'
import { assertMinimumHaulDistance, cancelReasons, displayTransportStatus, SettlementTonsRule } from '@/utils/trucking'
import { moment } from '../../clock'
import { control } from '../../control'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { plainFields, readRecord } from '../../texts'
import { findCompanyProblem } from '../accounts/companies'
import { cargoOf, end, requests, start } from './requests'
import type { TruckRequest } from './requests'
import { shippers } from '../shipping/shippers'
import { firstTrip, isCancelled, load, moreFirstTrips, showTrip, takeCargo, trafficStatusOf, trips, unload } from '../shipping/trips'
import type { Trip } from '../shipping/trips'

/** The trips of the trucks that accepted a request, without cancelled ones. */
export const tripsOf = ({ id }: TruckRequest) => trips.where(trip => trip.cargo.id === id && !isCancelled(trip))

const isDone = (trip: Trip) => trafficStatusOf(trip) === '已完成'

/** By request: how many trucks have unloaded, are on the road, and wait to load. */
const firstTrucks: [request: number, done: number, driving: number, waiting: number][] = [[7301, 4, 0, 0], [7303, 3, 2, 1], [7305, 1, 0, 0]]

moreFirstTrips.push(() => firstTrucks.flatMap(([id, done, driving, waiting], row) => {
  const states = [...Array.from({ length: done }, () => '待签收' as const), ...Array.from({ length: driving }, () => '待卸货' as const), ...Array.from({ length: waiting }, () => '待装货' as const)]
  return states.map((state, i) => firstTrip(74001 + row * 100 + i, cargoOf(requests.get(id)!), state, ({ 待签收: 30, 待卸货: 9, 待装货: 1 })[state] + states.length - i, '想找车'))
}))

function statusOf(request: TruckRequest, trips = tripsOf(request)): TransportOrderStatus {
  if (request.transport_status !== '待接单' || !trips.length)
    return request.transport_status
  return trips.filter(isDone).length < request.require_vehicle_num ? '进行中' : '已完成'
}

const isOpen = (status: TransportOrderStatus) => ['待认领', '待发布', '待接单', '进行中'].includes(status)

export function showRequest({ sent_as, sent, ...request }: TruckRequest): TransportOrder {
  const trucks = tripsOf(request)
  const transport_status = statusOf(request, trucks)
  const remain_vehicle_num = Math.max(0, request.require_vehicle_num - trucks.length)
  return {
    ...request,
    transport_status,
    remain_vehicle_num,
    transport_status_other: displayTransportStatus({ ...request, transport_status, remain_vehicle_num }),
    // A request can't be cancelled while it has trucks.
    cancel_other_btn: isOpen(transport_status) && !trucks.length,
    transport_details_other_btn: trucks.some(isDone),
    transportTrafficList: trucks.map(showTrip),
  }
}

const ownRequests = ({ company }: UserCall) => requests.where(request => request.seller_org_id === company?.id)

post('/transport_order/get_transport_order_and_traffic', call => pageOf(ownRequests(call).map(showRequest), call.body))

get('/transport_order/update_transport_order_operate', (call) => {
  const request = ownRequests(call).find(({ id }) => String(id) === call.query.id)
  if (!request)
    return refuse('货源不存在')
  const { cancel_other_btn, transport_status } = showRequest(request)
  if (transport_status === '已取消')
    return refuse('货源已经取消')
  if (!cancel_other_btn)
    return refuse('已有司机接单，不能取消')
  const { cancel_reason = '' } = call.query
  if (!(cancelReasons.slice(0, -1) as string[]).includes(cancel_reason))
    return refuse('请选择取消原因')
  Object.assign(request, { transport_status: '已取消', cancel_reason })
  return answer(null, '取消成功')
})

// ---- Places where the company loaded or unloaded before

function earlierPlaces(call: UserCall, field: 'start_address_json' | 'end_address_json'): EarlierPlace[] {
  const found = new Map<string, EarlierPlace>()
  for (const { [field]: text } of ownRequests(call).reverse()) {
    if (!text)
      continue
    const { province, city, district, address, latitude, longitude } = readRecord(text)
    const place = { province, city, district, address, latitude, longitude }
    if (!found.has(fullAddress(place)))
      found.set(fullAddress(place), { region: JSON.stringify(place) })
  }
  return [...found.values()]
}

get('/transport_order/get_transport_group_start_address', call => answer(earlierPlaces(call, 'start_address_json')))
get('/transport_order/get_transport_group_end_address', call => answer(earlierPlaces(call, 'end_address_json')))

// ---- New requests

/** The fields that are copied from a form. The owner and the state of a request are not among them. */
const formFields = [
  'seller_org_name',
  'seller_org_phone',
  'short_name_start_address',
  'start_address',
  'start_address_details',
  'start_address_json',
  'buyer_org_name',
  'buyer_org_phone',
  'short_name_end_address',
  'end_address',
  'end_address_details',
  'end_address_json',
  'goods_name',
  'load_price',
  'unload_price',
  'load_unload',
  'allowable_loss',
  'settlement_type',
  'settlement_time',
  'transport_price_type',
  'transport_price',
] as const satisfies (keyof NewTransportOrder)[]

function findProblem({ goods_name, start_address_details, end_address_details, transport_price, require_vehicle_num }: NewTransportOrder): string | undefined {
  if (!goods_name)
    return '请填写货物信息'
  if (!start_address_details || !end_address_details)
    return '请填写地址信息'
  if (!(Number(transport_price) > 0))
    return '运价须大于0'
  if (!Number.isInteger(Number(require_vehicle_num)) || Number(require_vehicle_num) < 1)
    return '所需车辆须为正整数'
}

function addRequest({ company }: UserCall, form: NewTransportOrder, more: Partial<TruckRequest> = {}) {
  if (!company)
    return refuse('请先创建企业（煤厂）')
  const fields = plainFields({ ...form }, formFields) as TruckRequest
  const problem = findCompanyProblem(form.seller_org_id, company.id) ?? findProblem({ ...form, ...fields })
  if (problem)
    return refuse(problem)
  const { id } = requests.add({
    ...fields,
    order_type: '想找车',
    transport_status: '待认领',
    require_vehicle_num: Number(form.require_vehicle_num),
    seller_org_id: company.id,
    create_time: moment(),
    ...more,
  })
  return answer({ id }, '发布成功')
}

/** Adds one request for each id of the app. A repeated call returns the same request; it is refused if its content has changed, or if the request was cancelled since. */
function addOnce(call: UserCall, sent_as: string, content: unknown, add: (more: Partial<TruckRequest>) => unknown) {
  const sent = JSON.stringify(content)
  const known = ownRequests(call).find(request => request.sent_as === sent_as)
  if (!known)
    return add({ sent_as, sent })
  if (['已取消', '已下架'].includes(known.transport_status))
    return refuse('上次发布的货源已取消，请重新发布')
  return known.sent === sent ? answer({ id: known.id }, '发布成功') : refuse('上次货源已发布成功，当前填写内容已保留')
}

post('/transport_order/add_transport_order', call => addRequest(call, call.body))

post('/transport_order/v2/add_transport_order', (call) => {
  const { publish_request_id, ...form } = call.body
  return publish_request_id
    ? addOnce(call, String(publish_request_id), form, more => addRequest(call, form, more))
    : addRequest(call, form)
})

const isZurPlace = ({ lat, lon, name, tel, addressSimple, addressDetail }: Partial<ZurAddress> = {}) =>
  Boolean(lat && lon && name && tel && addressSimple && addressDetail)

function findSourceProblem({ source, requireVehicleNum, privateSource }: ZurSource): string | undefined {
  if (!source?.sourceNo || !isZurPlace(source.shipment) || !isZurPlace(source.receipt) || typeof privateSource !== 'boolean')
    return '货源信息不完整'
  if (!(source.driverFreight > 0) || !(source.preLoadMax > 0) || !(requireVehicleNum > 0))
    return '运价、吨数和车辆数须大于0'
  try {
    assertMinimumHaulDistance(source.shipment, source.receipt)
  }
  catch (error) {
    return (error as Error).message
  }
}

const toPlace = ({ addressSimple, addressDetail, provinceName, cityName, areaName, lat, lon }: ZurAddress) =>
  ({ name: addressSimple, address: addressDetail, province: provinceName, city: cityName, district: areaName, latitude: lat, longitude: lon })

post('/transport_order/zur/add', (call) => {
  const body: ZurSource = call.body
  if (!shippers.get(call.company?.id))
    return refuse('当前还没有开通货主身份，请联系客服开通')
  const problem = findSourceProblem(body)
  if (problem)
    return refuse(problem)
  const switched = findCompanyProblem(body.source.customerACode, call.company!.enterprise_unified_code)
  if (switched)
    return refuse(switched)
  const { sourceNo, shipment, receipt, goodsTypeName, driverFreight, settlementTonsRuleId } = body.source
  return addOnce(call, sourceNo, body, more => addRequest(call, {
    ...start(toPlace(shipment)),
    seller_org_name: shipment.name,
    seller_org_phone: shipment.tel,
    ...end(toPlace(receipt)),
    buyer_org_name: receipt.name,
    buyer_org_phone: receipt.tel,
    goods_name: goodsTypeName,
    load_price: body.loadPrice,
    unload_price: body.unloadPrice,
    settlement_type: Object.entries(SettlementTonsRule).find(([, id]) => id === settlementTonsRuleId)?.[0],
    transport_price: driverFreight,
    require_vehicle_num: body.requireVehicleNum,
  }, { ...more, order_type: '网络货运', transport_status: '已发布' }))
})

// ---- What the platform's staff and the drivers do

const moveOn = (from: TransportOrderStatus, to: TransportOrderStatus) => ({
  when: (request: TruckRequest) => request.transport_status === from,
  run: (request: TruckRequest) => requests.change(request.id, { transport_status: to }),
})

const canTake = (request: TruckRequest) =>
  ['待接单', '已发布'].includes(request.transport_status) && tripsOf(request).length < request.require_vehicle_num

/** Loads the next truck or, if all are loaded, unloads one. */
function drive(request: TruckRequest) {
  const trip = tripsOf(request).find(trip => !trip.loaded) ?? tripsOf(request).find(trip => !trip.unloaded)
  if (trip)
    (trip.loaded ? unload : load)(trip)
}

control('找车', {
  rows: () => requests.all(),
  title: ({ id, goods_name, start_address_details, end_address_details }) => `${id} ${goods_name} ${start_address_details} → ${end_address_details}`,
  state: (request) => {
    const trucks = tripsOf(request)
    return `${statusOf(request, trucks)}，${request.require_vehicle_num}辆中接${trucks.length}辆，卸${trucks.filter(trip => trip.unloaded).length}辆`
  },
  actions: {
    认领: moveOn('待认领', '待发布'),
    发布: moveOn('待发布', '待接单'),
    司机接单: { when: canTake, run: request => takeCargo(cargoOf(request), request.order_type) },
    车辆前进: { when: request => tripsOf(request).some(trip => !trip.unloaded), run: drive },
  },
})
