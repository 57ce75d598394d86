import { createHmac } from 'node:crypto'
import { beforeEach, expect, it } from 'vitest'
import { addresses, findEndpoint, verbsOf } from './portal'
import { fetch } from './server'

const api = '/sample/prod/buyer_portal'
const phone = '13900000001'

let world = 0
beforeEach(() => void world++)

interface Call { body?: unknown; token?: string; headers?: Record<string, string>; method?: string }

const send = (path: string, { body, token = '', headers, method = body === undefined ? 'GET' : 'POST' }: Call = {}) =>
  fetch(new Request(`http://portal${path}`, {
    method,
    headers: { cookie: `sample-world=test-${world}`, authorization: token, ...headers },
    body: body instanceof FormData ? body : body === undefined ? undefined : JSON.stringify(body),
  }))

const ask = async (path: string, call?: Call) => (await send(path, call)).json()

const signIn = (number: string) => ask('/control/sign-in', { body: { phone: number } })

async function solvePuzzle(offBy = 0) {
  const { data: { challengeId, answerY } } = await ask(`${api}/buyer_user/login_captcha/generate`, { body: { mobile: phone } })
  const [{ x }] = await ask('/control/records/captchas')
  const finalX = x + offBy
  const track = [0, 0.5, 1].map((part, i) => ({ x: Math.round(finalX * part), y: answerY, t: i * 200 }))
  return { mobile: phone, challengeId, finalX, finalY: answerY, durationMs: 400, track }
}

it('signs in users who solve the puzzle and type the code', async () => {
  const sendCode = (body: object) => ask(`${api}/buyer_user/send_login_sms_code`, { body })
  const logIn = (body: object, token?: string) => ask(`${api}/buyer_user/get_buyer_user_login`, { body, token })

  expect(await sendCode(await solvePuzzle(30))).toMatchObject({ ok: false, msg: '验证未通过，请重试' })
  const solved = await solvePuzzle(5)
  expect(await sendCode({ ...solved, track: solved.track.slice(-1) })).toMatchObject({ ok: false })
  expect(await sendCode(solved), 'a puzzle is good for one try').toMatchObject({ ok: false, msg: '验证已过期，请重试' })
  expect(await sendCode(await solvePuzzle(-5))).toMatchObject({ ok: true, data: { retryAfter: 60 } })

  const [{ code }] = await ask('/control/records/sms%20codes')
  expect(await logIn({ phone, code: `${(Number(code) + 1) % 10_000}`.padStart(4, '0') })).toMatchObject({ ok: false, msg: '验证码错误' })
  const { data: user } = await logIn({ phone, code })
  expect(user).toMatchObject({ phone, id: user.user_id, token: expect.stringMatching(/.{20}/) })
  expect(await logIn({ phone, code }), 'the first answer may have got lost').toMatchObject({ ok: true })
  await ask('/control/clock', { body: { forward: 6 } })
  expect(await logIn({ phone, code })).toMatchObject({ ok: false, msg: '验证码已过期，请重新获取' })
  await ask('/control/clock', { body: {} })

  expect(await logIn({ phone }, user.token), 'the number alone, for a user who is signed in with it').toMatchObject({ ok: true, data: { token: user.token } })
  expect(await logIn({ phone: '13800000003' }, user.token)).toMatchObject({ ok: false, data: null })
  expect(await logIn({ phone })).toMatchObject({ ok: false, data: null })
  expect(await logIn({ phone, access_token: 'one-click-13800000003', openid: 'sim-13800000003' })).toMatchObject({ ok: false, data: null })
})

it('makes a registered company the current one, and keeps others out of it', async () => {
  const { token } = await signIn('13800000001')
  const { data: { id } } = await ask(`${api}/buyer_company/add_buyer_company_register`, { token, body: { company_name: '新店', self_support: '个人', owner_id: 1003 } })
  const { data: user } = await ask(`${api}/buyer_user/get_buyer_user_by_token`, { token })
  expect(user.buyerCompany).toMatchObject({ id, owner_id: user.id, source: '需完善企业' })
  expect(await ask(`${api}/buyer_company/get_buy_company_determine`, { token })).toMatchObject({ ok: true, data: false })

  const stranger = await signIn('13800000002')
  expect(await ask(`${api}/buyer_company/switch_buyer_company`, { token: stranger.token, body: { company_id: id } })).toMatchObject({ ok: false })
  const { data: shown } = await ask(`${api}/buyer_company/select_by_id?id=2003`, { token: stranger.token })
  expect(shown.company_name).toBeTruthy()
  expect(shown).not.toHaveProperty('legal_person_id_card')
})

it('lets staff act for the company, not as its owner', async () => {
  const { phone } = (await ask('/control/records/users')).find(({ id }: any) => id === 1011)
  const { token } = await signIn(phone)
  const { data: user } = await ask(`${api}/buyer_company/switch_buyer_company`, { token, body: { company_id: 2003 } })
  const { data: company } = await ask(`${api}/buyer_company/select_by_id?id=2003`, { token })
  for (const seen of [user.buyerCompany, company])
    expect(seen).toMatchObject({ legal_person_id_card: expect.stringMatching(/^\d{4}\*+..$/), id_card_photo_a: '已上传' })
  expect(await ask(`${api}/buyer_company/insert_buyer_company`, { token, body: { id: 2003, company_name: '别人的公司' } })).toMatchObject({ ok: false })

  const { results } = await ask(`${api}/customer_details/get_page_user_company`, { token, body: {} })
  const leave = async (role: string, own: boolean) =>
    (await ask(`${api}/customer_details/del_personnel?id=${results.find((one: any) => one.role === role && (one.user_id === 1011) === own).id}`, { token })).ok
  expect([await leave('店主', false), await leave('员工', false), await leave('员工', true)]).toEqual([false, false, true])
  expect(await ask(`${api}/buyer_company/switch_buyer_company`, { token, body: { company_id: 2003 } })).toMatchObject({ ok: false })
})

it('keeps users out of what isn\'t theirs, and malformed values out of everybody\'s lists', async () => {
  const { token } = await signIn('13800000002')
  expect(await ask(`${api}/buyer_company/get_buyer_company_phone?user_id=1004`, { token })).toMatchObject({ ok: false })
  await ask(`${api}/give_a_like/add_give_a_like_post`, { token, body: { type_id: 61603 } })
  expect(await ask(`${api}/post/all_posts_collect`, { token, body: {} })).toMatchObject({ count: 0 })
  const rename = (name: string) => ask(`${api}/buyer_company/insert_buyer_company`, { token, body: { id: 2002, company_name: name } })
  expect(await rename('店'.repeat(201))).toMatchObject({ ok: false, msg: '内容过长，请缩短后再提交' })
  expect(await rename({} as string)).toMatchObject({ ok: true, data: { company_name: '罕台温暖煤炭店' } })

  const request = { goods_name: '块煤', start_address_details: '甲', end_address_details: '乙', transport_price: 80, require_vehicle_num: 1, start_address_json: '{"province":' }
  expect(await ask(`${api}/transport_order/add_transport_order`, { token, body: request })).toMatchObject({ ok: true })
  expect(await ask(`${api}/transport_order/get_transport_group_start_address`, { token })).toMatchObject({ ok: true })

  const page = await (await fetch(new Request(`http://portal/sample/share?sample-world=${encodeURIComponent('\'</script><b>')}`))).text()
  expect(page).not.toContain('</script><b>')
})

it('lists nothing that belongs to others, whatever is asked for', async () => {
  const readLists = async (phone: string) => {
    const { token } = await signIn(phone)
    const rows: string[] = []
    for (const path of addresses()) {
      const method = verbsOf(path)[0]!
      if (findEndpoint(method, path)!.endpoint.open || path.endsWith('loginout')) // which closes the account
        continue
      const answer = await send(api + path, { token, method, body: method === 'GET' ? undefined : { size: 1000 } })
      expect(answer.status, path).toBeLessThan(500)
      const { data, results } = await answer.json().catch(() => ({})) // the assistant answers with a stream
      const listed = [results, data, ...Object.values(data ?? {})].filter(Array.isArray).flat()
      rows.push(...listed.filter(row => row?.id).map(row => `${path} ${row.id}`))
    }
    return rows
  }
  const others = [...await readLists('13800000003'), ...await readLists('13800000004')]
  const own = await readLists('13800000002') // this user trades with neither
  const shared = new Set(own.filter(row => others.includes(row)).map(row => row.split(' ')[0]))
  expect([
    '/analyst/get_analyst_page',
    '/buyer_favourable_product/select_buyer_favourable_product_page',
    '/buyer_vip_order/v2/plans',
    '/post/get_a_list_of_recommendations',
    '/seller_region/get_region_manager',
  ], 'what everybody may read').toEqual(expect.arrayContaining([...shared]))
})

it('shows the whole price boards only to members', async () => {
  const { token } = await signIn('13800000003')
  const boards = [['lump_price/get_product_list', 5], ['lump_price/get_lump_coal_price_list', 3], ['quote_route/get_route_page', 5], ['quote_route/get_route_xj_page', 5], ['train_quote_route/get_train_route_page', 5]] as const
  for (const [path, beginning] of boards) {
    const read = async (page: number, token?: string) => {
      const { data, results } = await ask(`${api}/${path}`, { token, body: { page, size: 10, param: path.endsWith('product_list') ? [{ field: 'type', value: 4 }] : [] } })
      return (data?.targetList ?? results ?? []).length
    }
    expect([await read(1), await read(2), await read(1, token)], path).toEqual([beginning, 0, 10])
  }
})

it('keeps a certified company\'s name, and refuses forms that were begun for another company', async () => {
  const { token } = await signIn('13800000003')
  const send = async (path: string, body: object) => (await ask(`${api}/${path}`, { token, body })).msg
  const rename = (id: number, company_name: string) => send('buyer_company/insert_buyer_company', { id, company_name })
  expect([await rename(2003, '别的公司'), await rename(2053, ' ')]).toEqual(['企业已认证，名称不能修改', '请输入企业（煤厂）名称'])
  const contact = { buyer_org_id: 2053, contacts_name: '郝春生', contacts_phone: '15400000000' }
  for (const [path, body] of [
    ['buyer_company_material/insert_buyer_company_material', { buyer_company_id: 2053, promotional_images: 'a.png' }],
    ['post/add_post', { im_buyer_company_id: 2053, title: '块煤', content: '现货', article_type: '供煤' }],
    ['buy_info_contacts/add_deliver_buy_info_contacts', contact],
    ['buy_info_contacts/update_buy_info_contacts', { ...contact, id: 7501 }],
    ['delivery_address/add_buy_info_address', { buyer_org_id: 2053, buyer_org: '郝春生' }],
  ] as const)
    expect(await send(path, body), path).toBe('当前企业已切换，请重新打开页面')
})

it('handles values of the wrong type, and keeps fields that aren\'t sent', async () => {
  const contact = { contacts_name: '郝春生', contacts_phone: '15400000000' }
  const freight = { id: 72001, settlement_transport_price: 1, fill_transport_price: 1, debase: 0, adjust_reason: '绕路' }
  const token = { buyer: (await signIn('13800000003')).token, seller: (await signIn('13800000004')).token }
  for (const [path, body, side = 'buyer'] of [
    ['post/add_post', { title: '块煤', content: '现货', article_type: '供煤', imageLikeComments: [{ url: '/sample/media/a.jpg' }] }],
    ['comments/add_comments', { content: '多少钱', to_id: 8001 }],
    ['buyer_company/add_buyer_company_register', { company_name: '新店', self_support: '企业' }],
    ['bulk_settlement/add_settlement', { ids: [2305], buyer_org_id: 2003, paid_reduce_price: 0, remark: '' }, 'seller'],
    ['bulk_settlement/update_reject_settlement', { id: 332, ids: [2155], paid_reduce_price: 0, remark: '' }, 'seller'],
    ['supplier/batch_update_price', { execute_time: '2027-01-01 08:00:00', goods_price_list: [{ goods_id: 1 }] }, 'seller'],
    ['buy_info_contacts/add_deliver_buy_info_contacts', contact],
    ['buy_info_contacts/update_buy_info_contacts', { id: 7501, ...contact }],
    ['zur-owner/waybill/v2/pay', { confirmationId: 'a', transportOrderId: 7103, items: [{ id: 72009 }] }],
    ['transport_order/v2/traffic_pay', [{ id: 72009, pay_pwd: '1' }]],
    ['transport_order/v2/traffic_pay_apply', [{ id: 72009 }]],
    ['transport_order/v2/update_traffic_transport_price', freight],
    ['zur-owner/statement/create', { clientRequestId: 'a', trafficOrderIds: ['72001'], bankName: '塞北银行', bankAccount: '15000000000' }],
    ['buyer_user/update_buyer_user', { name: '周启明' }],
  ] as [string, object, ('buyer' | 'seller')?][]) {
    for (const wrong of [null, 1, true, 'abc', {}, { toString: 1 }, [], [null], [[1]]]) {
      const bodies = [wrong, ...Object.keys(body).map(name => Array.isArray(body) ? [wrong] : { ...body, [name]: wrong })]
      for (const body of bodies)
        expect((await send(`${api}/${path}`, { token: token[side], body })).status, `${path} ${JSON.stringify(body)}`).toBeLessThan(500)
    }
  }
  const rename = (body: object) => ask(`${api}/buyer_user/update_buyer_user`, { token: token.buyer, body })
  await rename({ name: '启明' })
  expect(await rename({ head_pic: 'a.png' })).toMatchObject({ ok: true, data: { name: '启明', head_pic: 'a.png' } })
})

it('injects faults into the next calls', async () => {
  const path = '/feedback/add_feedback'
  const { token } = await signIn('13800000002')
  const addFeedback = () => send(`${api}${path}`, { token, body: { content: '测试' } })
  const count = async () => (await ask(`${api}/feedback/get_my_feedback_list`, { token, body: {} })).count
  const next = (how: object) => ask('/control/next', { body: { path, ...how } })

  await next({ refuse: '系统维护中' })
  expect(await (await addFeedback()).json()).toMatchObject({ ok: false, msg: '系统维护中' })
  await next({ status: 503, times: 2 })
  expect([(await addFeedback()).status, (await addFeedback()).status]).toEqual([503, 503])
  expect(await count()).toBe(0)
  const { id } = await next({ hold: true })
  const held = addFeedback()
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(await count(), 'a held call has no effect yet').toBe(0)
  await ask('/control/next', { body: { forget: id } })
  expect(await (await held).json()).toMatchObject({ ok: true })

  await next({ lose: true })
  await expect((await addFeedback()).text()).rejects.toThrow()
  expect(await count(), 'a call takes effect although its response is lost').toBe(2)
  expect(await (await addFeedback()).json()).toMatchObject({ ok: true })
})

it('reports unknown paths, wrong verbs and missing sign-ins', async () => {
  expect((await send(`${api}/nowhere`)).status).toBe(501)
  expect((await send(`${api}/message/unread_count`, { method: 'POST' })).status).toBe(405)
  expect((await send(`${api}/message/unread_count`)).status).toBe(401)
})

it('stores uploads signed with fresh credentials, and serves parts of them', async () => {
  const readKey = async (phone: string) => (await ask(`${api}/storage/get_sts_token`, { token: (await signIn(phone)).token })).data
  const own = await readKey('13800000002')
  const upload = (change: Record<string, string> = {}, key = own) => {
    const policy = btoa(JSON.stringify({ expiration: new Date(Date.now() + 8 * 3_600_000).toISOString(), conditions: [['content-length-range', 0, 10]] }))
    const form = new FormData()
    const fields = {
      'key': 'trade-store-app/2026-01-01/video.jpg',
      'success_action_status': '200',
      'OSSAccessKeyId': key.accessKeyId,
      'signature': createHmac('sha1', key.accessKeySecret).update(policy).digest('base64'),
      policy,
      'x-oss-security-token': key.securityToken,
      ...change,
    }
    Object.entries(fields).forEach(([name, value]) => form.set(name, value))
    form.set('file', new Blob([change.content ?? '0123456789'], { type: 'video/mp4' }), 'a.mp4')
    return send('/sample/media', { body: form })
  }
  expect((await upload({ signature: 'forged' })).status).toBe(403)
  expect((await upload({ content: 'more than ten' })).status).toBe(403)
  expect((await upload()).status).toBe(200)
  expect((await upload()).status, 'once more, as its answer got lost').toBe(200)
  expect((await upload({}, await readKey('13800000003'))).status, 'somebody else\'s file').toBe(403)
  expect((await upload({ key: 'document/business-licence.png' })).status).toBe(403)

  const piece = await send('/sample/media/trade-store-app/2026-01-01/video.jpg', { headers: { range: 'bytes=2-4' } })
  expect([piece.status, piece.headers.get('content-type'), piece.headers.get('content-range'), await piece.text()])
    .toEqual([206, 'video/mp4', 'bytes 2-4/10', '234'])
  expect((await send('/sample/media/trade-store-app/never-uploaded.png')).headers.get('content-type')).toMatch('image/')
})
