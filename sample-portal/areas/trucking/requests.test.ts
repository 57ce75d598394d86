import { expect, it } from 'vitest'
import { findEndpoint } from '../../portal'
import { inWorld } from '../../records'
import { companies } from '../accounts/companies'
import { users } from '../accounts/users'
import { showRequest, tripsOf } from './request-calls'
import { cargoOf, requests } from './requests'
import { load, takeCargo, unload } from '../shipping/trips'

const ask = async (verb: 'GET' | 'POST', path: string, sent: object, company = 2003): Promise<any> =>
  findEndpoint(verb, path)!.endpoint.run({ body: sent, query: sent, user: users.get(1003), company: companies.get(company) })

const form = { goods_name: '块煤', start_address_details: '榆阳煤台', end_address_details: '神木电厂', transport_price: '86', require_vehicle_num: 2 }
const publish = (changes = {}, publish_request_id = 'fc1') => ask('POST', '/transport_order/v2/add_transport_order', { ...form, ...changes, publish_request_id })
const cancel = (id: number, company?: number) => ask('GET', '/transport_order/update_transport_order_operate', { id: String(id), cancel_reason: '货不走了' }, company)

it('creates one request for each id, and none again after it was cancelled', () => inWorld('numbers', async () => {
  const { data: { id } } = await publish()
  expect(await publish()).toMatchObject({ ok: true, data: { id } })
  expect(await publish({ transport_price: '90' })).toMatchObject({ ok: false, msg: '上次货源已发布成功，当前填写内容已保留' })
  expect(requests.where(({ goods_name }) => goods_name === '块煤')).toHaveLength(1)

  expect(await cancel(id, 2004)).toMatchObject({ ok: false })
  expect(await cancel(id)).toMatchObject({ ok: true })
  expect(await publish()).toMatchObject({ ok: false, msg: '上次发布的货源已取消，请重新发布' })
  expect((await publish({}, 'fc2')).data.id).not.toBe(id)
}))

it('updates a request until all its trucks have unloaded', () => inWorld('trucks', async () => {
  const { data: { id } } = await publish()
  const request = requests.get(id)!
  const seen = () => {
    const { transport_status, transport_status_other, remain_vehicle_num, cancel_other_btn, transport_details_other_btn } = showRequest(request)
    return [transport_status, transport_status_other, remain_vehicle_num, cancel_other_btn, transport_details_other_btn]
  }
  expect(seen()).toEqual(['待认领', '调车中', 2, true, false])
  request.transport_status = '待接单'
  takeCargo(cargoOf(request), '想找车')
  expect(seen()).toEqual(['进行中', '部分已调车', 1, false, false])
  expect(await cancel(id)).toMatchObject({ ok: false, msg: '已有司机接单，不能取消' })
  takeCargo(cargoOf(request), '想找车')
  for (const trip of tripsOf(request)) {
    load(trip)
    unload(trip)
  }
  expect(seen()).toEqual(['已完成', '调车成功', 0, false, true])
}))
