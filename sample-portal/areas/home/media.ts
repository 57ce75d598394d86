import { createHmac, randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import { toString } from 'qrcode'
import type { StsToken } from '@/api/records/login'
import { findClip } from '../../clips'
import { findDocument } from '../../documents'
import { drawPicture } from '../../drawings'
import { answer, get, visitor } from '../../portal'
import { collection } from '../../records'

/** What an upload is signed with; the id is the access key. `ends` is in real time, because the phones compare it with their own clock. */
const credentials = collection<{ id: string; user: number; secret: string; token: string; ends: number }>('upload credentials')

const uploads = collection<{ id: string; user: number; type: string; file: Blob }>('uploads')

const hour = 3_600_000

get('/storage/get_sts_token', ({ user }) => {
  const { id, secret, token, ends } = credentials.add({ id: `STS.${randomUUID()}`, user: user.id, secret: randomUUID(), token: randomUUID(), ends: Date.now() + hour })
  return answer({ accessKeyId: String(id), accessKeySecret: secret, securityToken: token, expiration: ends, endTime: ends } satisfies StsToken)
})

const site = new Hono()

/** The object store: a form upload with a signed policy. */
site.post('/media', async (c) => {
  const form = await c.req.parseBody()
  const file = form.file
  const key = String(form.key ?? '')
  if (!(file instanceof Blob) || !key)
    return c.text('InvalidArgument', 400)
  const problem = findUploadProblem(form, key, file.size)
  if (problem)
    return c.text(problem, 403)
  uploads.add({ id: key, user: credentials.get(form.OSSAccessKeyId)!.user, type: safeType(file.type), file })
  return c.body(null, form.success_action_status === '200' ? 200 : 204)
})

/** Whether a user may write this file: only in the folder for uploads, and not over other users' files. */
const isFree = (path: string, user: number) => path.startsWith('trade-store-app/') && [undefined, user].includes(uploads.get(path)?.user)

function findUploadProblem(form: Record<string, unknown>, path: string, size: number): string | undefined {
  const key = credentials.get(form.OSSAccessKeyId)
  if (!key || key.token !== form['x-oss-security-token'])
    return 'InvalidAccessKeyId'
  if (createHmac('sha1', key.secret).update(String(form.policy)).digest('base64') !== form.signature)
    return 'SignatureDoesNotMatch'
  const { expiration, conditions } = readPolicy(form.policy)
  if (!isFree(path, key.user) || key.ends < Date.now() || !(Date.parse(expiration) > Date.now()))
    return 'AccessDenied'
  const [, least, most] = conditions.find(([name]) => name === 'content-length-range') ?? []
  return size < Number(least ?? 0) || size > Number(most ?? Infinity) ? 'EntityTooLarge' : undefined
}

function readPolicy(text: unknown): { expiration: string; conditions: unknown[][] } {
  try {
    return { expiration: '', conditions: [], ...JSON.parse(atob(String(text))) }
  }
  catch {
    return { expiration: '', conditions: [] }
  }
}

/** Only pictures and videos keep their type: the scripts of an uploaded web page would run with the rights of this site. */
const safeType = (type: string) =>
  /^(?:image\/(?:png|jpeg|gif|webp|bmp|heic|heif)|video\/[\w.-]+)$/.test(type) ? type : 'application/octet-stream'

site.get('/media/:key{.+}', c => sendMedia(c.req.param('key'), c.req.raw))

/** A picture for a WeChat card. The address only serves to find a picture in this store: other sites are never requested. */
get('/seller_goods/get_share_image', visitor(({ query, request }) =>
  sendMedia(decodeURI((query.url ?? '').replace(/^.*?\/media\/|\?.*$/g, '')), request)))

/** The uploaded file, or else a sample file that fits the name. A still of an uploaded video is also just a sample picture. */
async function sendMedia(key: string, request: Request): Promise<Response> {
  const isStill = new URL(request.url).searchParams.get('x-oss-process')?.startsWith('video/snapshot') ?? false
  const upload = isStill ? undefined : uploads.get(key)
  const found = upload ?? findDocument(key) ?? await findClip(key, isStill)
  if (found)
    return sendFile(found.file, found.type, request.headers.get('range') ?? '')
  const { type, body } = await drawPicture(key)
  return new Response(body, { headers: { 'content-type': type, 'cache-control': 'max-age=300' } })
}

/** Sends a file or, on request, a part of it: some phones can only play videos in parts. */
function sendFile(file: Blob, type: string, range: string): Response {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  const headers = { 'content-type': type, 'accept-ranges': 'bytes', 'x-content-type-options': 'nosniff' }
  if (!from && !to)
    return new Response(file, { headers })
  const start = from ? Number(from) : Math.max(0, file.size - Number(to))
  const end = from && to ? Math.min(Number(to), file.size - 1) : file.size - 1
  if (start > end)
    return new Response(null, { status: 416, headers: { 'content-range': `bytes */${file.size}` } })
  return new Response(file.slice(start, end + 1), { status: 206, headers: { ...headers, 'content-range': `bytes ${start}-${end}/${file.size}` } })
}

site.get('/qr', async c => c.body(await toString(c.req.query('text') || ' ', { type: 'svg', margin: 2 }), 200, { 'content-type': 'image/svg+xml' }))

export default site
