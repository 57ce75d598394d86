import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { currentCompany } from './areas/accounts/companies'
import { userOfToken } from './areas/accounts/users'
import { controlPages } from './control-pages'
import { injectFault } from './fault'
import { fill } from './filling'
import { serializeResponse } from './missing-fields'
import { latency } from './latency'
import { offersInMiniProgram, settle, settleInMiniProgram } from './payments'
import { findEndpoint, refuse, verbsOf } from './portal'
import { inWorld } from './records'
import { isTooLong, readField } from './texts'

const app = new Hono()

// Web pages that the app shows in frames have no origin, so they can only read responses with CORS.
app.use('/sample/*', cors())

app.use('/sample/:server{test|uat|prod}/buyer_portal/*', compress())
app.all('/sample/:server{test|uat|prod}/buyer_portal/*', c => latency(c.req.raw, () => answerCall(c.req.raw, addressOf(c.req.path))))

app.post('/sample/payments', async (c) => {
  const { prepayid } = await c.req.json()
  return settle(prepayid) ? c.json({ ok: true }) : c.json(refuse('没有这笔支付'), 404)
})

app.get('/sample/mini-program', c => c.json(offersInMiniProgram(c.req.query('path') ?? '')))

app.post('/sample/mini-program', async (c) => {
  const { path, offers } = await c.req.json<{ path: string; offers: ReturnType<typeof offersInMiniProgram> }>()
  settleInMiniProgram(path, offers.filter(({ chosen }) => chosen).map(({ id }) => String(id)))
  return c.json({ ok: true })
})

app.route('/control', controlPages)

app.onError((problem) => {
  if (problem instanceof SyntaxError)
    return envelope(400, '请求格式有误')
  console.error('[sample portal]', problem)
  return envelope(500, '服务器内部错误')
})

app.notFound(c => envelope(501, `No answer yet: ${c.req.method} ${c.req.path}`))

const areas = loadAreas()

/** A file that can't be loaded just now, while somebody edits it, must not stop the others. */
async function loadAreas() {
  for (const [file, load] of Object.entries(import.meta.glob<{ default?: Hono }>(['./areas/*/*.ts', '!**/*.test.ts']))) {
    try {
      const { default: site } = await load()
      if (site)
        app.route('/sample', site)
    }
    catch (problem) {
      console.error(`[sample portal] ${file} can't be loaded`, problem)
    }
  }
}

export async function fetch(request: Request): Promise<Response> {
  await areas
  // Web pages inside the app have no cookies, so they name their world in the address.
  const world = /(?:^|;\s*)sample-world=([^;]+)/.exec(request.headers.get('cookie') ?? '')?.[1] ?? new URL(request.url).searchParams.get('sample-world') ?? 'main'
  return inWorld(world, () => injectFault(addressOf(new URL(request.url).pathname), async () => app.fetch(request)))
}

/** The path as endpoints and faults name it, such as "/sale_order/get_sale_order_page" or "/media". */
const addressOf = (path: string) => path.replace(/^\/sample(?:\/\w+\/buyer_portal)?/, '')

async function answerCall(request: Request, address: string): Promise<Response> {
  const found = findEndpoint(request.method, address)
  if (!found) {
    const verbs = verbsOf(address)
    return verbs.length
      ? envelope(405, `${address} answers ${verbs.join(' and ')}, not ${request.method}`)
      : envelope(501, `No answer yet: ${request.method} ${address}`)
  }
  const user = userOfToken(request.headers.get('authorization'))
  if (!user && !found.endpoint.open)
    return envelope(401, '登录状态已失效')
  const body = await readBody(request)
  if (!body)
    return envelope(400, '请求格式有误')
  if (isTooLong(body))
    return Response.json(refuse('内容过长，请缩短后再提交'))
  try {
    const result = await fill(address, body, body => found.endpoint.run({
      body,
      query: Object.fromEntries(new URL(request.url).searchParams),
      path: found.path,
      request,
      user,
      company: user && currentCompany(user),
    }))
    return result instanceof Response ? result : new Response(serializeResponse(result, new URL(request.url).search + JSON.stringify(body)), { headers: { 'content-type': 'application/json' } })
  }
  catch (problem) {
    // The query isn't logged, since it may contain ID card numbers and codes.
    console.error(`[sample portal] ${request.method} ${address}`, problem)
    return envelope(500, '服务器内部错误')
  }
}

/** The JSON body; an empty object when there is none, undefined when it is invalid. */
async function readBody(request: Request): Promise<object | undefined> {
  const text = request.method === 'GET' ? '' : await request.text()
  try {
    const body = text ? JSON.parse(text, readField) ?? {} : {}
    return typeof body === 'object' ? body : undefined
  }
  catch {}
}

function envelope(status: number, msg: string) {
  return Response.json(refuse(msg), { status })
}
