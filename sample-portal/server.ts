import { Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import type { Hono as Site } from 'hono'
import { currentCompany } from './areas/companies'
import { userOfToken } from './areas/users'
import { controlPages } from './control-pages'
import { disturb } from './disturbance'
import { settle } from './payments'
import { findEndpoint, verbsOf } from './portal'
import { inWorld } from './records'

const app = new Hono()

app.use(async (c, next) => inWorld(getCookie(c, 'sample-world') ?? 'main', next))

const envelope = (status: number, msg: string) => Response.json({ ok: false, msg, data: null }, { status })

async function readBody(request: Request): Promise<unknown> {
  const text = await request.text()
  return text ? JSON.parse(text) : {}
}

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
  try {
    const result = await found.endpoint.run({
      body: request.method === 'GET' ? {} : await readBody(request),
      query: Object.fromEntries(new URL(request.url).searchParams),
      path: found.path,
      request,
      user,
      company: user && currentCompany(user),
    })
    return result instanceof Response ? result : Response.json(result)
  }
  catch (problem) {
    // The address alone: queries carry ID numbers and codes.
    console.error(`[sample portal] ${request.method} ${address}`, problem)
    return envelope(500, '服务器内部错误')
  }
}

app.all('/sample/:server{test|uat|prod}/buyer_portal/*', (c) => {
  const address = c.req.path.replace(/^.*?\/buyer_portal/, '')
  return disturb(address, () => answerCall(c.req.raw, address))
})

app.post('/sample/payments', async (c) => {
  const { prepayid } = await c.req.json()
  return settle(prepayid) ? c.json({ ok: true }) : c.json({ ok: false, msg: '没有这笔支付' }, 404)
})

app.route('/control', controlPages)

// An area that can't be read just now must not silence the others.
for (const [file, load] of Object.entries(import.meta.glob<{ default?: Site }>('./areas/*.ts'))) {
  if (file.endsWith('.test.ts'))
    continue
  try {
    const { default: site } = await load()
    if (site)
      app.route('/sample', site)
  }
  catch (problem) {
    console.error(`[sample portal] ${file} can't be loaded`, problem)
  }
}

app.notFound(c => envelope(501, `No answer yet: ${c.req.method} ${c.req.path}`))

export const fetch = (request: Request) => app.fetch(request)
