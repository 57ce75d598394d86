/*
 * Answers the calls with which a shipper lists, counts, reprices, withdraws and shares its loads.
 * Each call starts from ownSources, which narrows the shared requests to freight orders sold by
 * the caller's company, so another company's load counts as missing. Price, withdrawal and QR code
 * also need the status 已发布, and a withdrawn load therefore can't be changed or shared.
 */
import QRCode from 'qrcode'
import { answer, get, pageOf, post, refuse } from '../../portal'
import type { UserCall } from '../../portal'
import { filterRows } from '../../query'
import { showRequest } from './request-calls'
import { requests } from './requests'

/** The loads that a shipper offers on the carriers' platform. */

const ownSources = ({ company }: UserCall) => requests.where(one => one.order_type === '网络货运' && one.seller_org_id === company?.id)

/**
 * Both ids become strings, because a query gives text while a JSON body may give a number.
 */
const findSource = (call: UserCall, id: unknown) => ownSources(call).find(source => String(source.id) === String(id))

post('/transport_order/zur/page', call => pageOf(ownSources(call).map(showRequest), call.body))

/** Counts the loads of both tabs, whichever of them is open. */
post('/transport_order/zur/count', (call) => {
  // The open tab's own status condition has to go, or the other tab would count 0.
  const param = (call.body.param ?? []).filter(({ field }: { field: string }) => field !== 'transport_status')
  const found = filterRows(ownSources(call), param)
  const count = (status: string) => found.filter(({ transport_status }) => transport_status === status).length
  return answer({ published: count('已发布'), cancelled: count('已下架') })
})

post('/transport_order/zur/price', (call) => {
  const source = findSource(call, call.body.id)
  const price = String(call.body.price ?? '')
  // A missing load gives undefined here and fails the same test; the message then tells the two
  // cases apart.
  if (source?.transport_status !== '已发布')
    return refuse(source ? '货源已下架，不能调整运价' : '货源不存在')
  // Accepts "85" and "85.50" but refuses "85.505", "-3", "" and "0.00", the last through the
  // second test.
  if (!/^\d+(?:\.\d{1,2})?$/.test(price) || !(Number(price) > 0))
    return refuse('运价须为正数且最多两位小数')
  source.transport_price = Number(price)
  return answer(null, '运价调整成功')
})

/** Withdraws a load. Trucks that have accepted it before still come. */
post('/transport_order/zur/down', (call) => {
  const source = findSource(call, call.body.id)
  const reason = String(call.body.reason ?? '').trim()
  if (source?.transport_status !== '已发布')
    return refuse(source ? '货源已经下架' : '货源不存在')
  if (!reason)
    return refuse('请输入下架货源原因')
  Object.assign(source, { transport_status: '已下架', cancel_reason: reason })
  return answer(null, '下架成功')
})

get('/transport_order/v2/get_transport_order_qr_code', async (call) => {
  if (findSource(call, call.query.id)?.transport_status !== '已发布')
    return refuse('货源已下架，不能分享')
  return answer(await QRCode.toDataURL(call.query.target_url ?? '', { width: 400, margin: 1 }))
})
