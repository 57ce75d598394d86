import { Buffer } from 'node:buffer'
import { createHmac } from 'node:crypto'
import { beforeEach, expect, it, vi } from 'vitest'
import { ossUpload } from './'
import { buildObjectKey, buildUploadForm } from './upload-form'

const server = vi.hoisted(() => ({ getStsToken: vi.fn(), upload: vi.fn() }))
vi.mock('@/settings', () => ({ ossBaseUrl: 'https://media.example/' }))
vi.mock('@/platform', () => ({ upload: server.upload, whenEvent: () => {} }))
vi.mock('@/api/account', () => ({ accountApi: { getStsToken: server.getStsToken } }))

const now = new Date(2025, 2, 7, 23, 59)
const credentials = { accessKeyId: 'id', accessKeySecret: '密key', securityToken: 'token', expiration: now.getTime() + 60_000, endTime: 'later' }

beforeEach(() => {
  vi.useFakeTimers({ now })
  return () => vi.useRealTimers()
})

it.each([
  ['blob:http://localhost/1#.PNG', 'PNG'],
  ['/a.b/photo.png?x=1', 'png'],
  ['/a.png/photo.jpeg', 'jpeg'],
  ['/a/video.mp4', 'jpg'],
])('%s is kept as .%s', (path, ending) =>
  expect(buildObjectKey(path, now)).toMatch(new RegExp(`^trade-store-app/2025-03-07/[0-9A-Za-z]{30}\\.${ending}$`)))

it('signs the policy as the store expects it', () => {
  const form = buildUploadForm('a/b.jpg', { ...credentials, expiration: Date.UTC(2025, 2, 7, 2) }, Date.UTC(2025, 2, 7, 1))
  expect(JSON.parse(Buffer.from(form.policy!, 'base64').toString())).toEqual({
    expiration: '2025-03-07T09:00:00.000Z',
    conditions: [['content-length-range', 0, 1073741824]],
  })
  expect(form.signature).toBe(createHmac('sha1', credentials.accessKeySecret).update(form.policy!).digest('base64'))
})

it('signs a policy that is still valid when the phone\'s clock is a day slow', () => {
  const { policy } = buildUploadForm('a/b.jpg', { ...credentials, expiration: '2025-03-07T10:00:00Z' }, Date.UTC(2025, 2, 6, 9))
  expect(atob(policy!)).toContain('"expiration":"2025-03-07T10:00:00.000Z"')
})

it('keeps the credentials until they expire, and reports what went wrong', async () => {
  server.getStsToken.mockRejectedValueOnce(new Error('offline'))
  await expect(ossUpload('/a.png')).rejects.toThrow('获取oss token失败')

  server.getStsToken.mockResolvedValue({ ok: true, data: credentials })
  server.upload.mockResolvedValue(200)
  const { url, relUrl } = await ossUpload('/a.png')
  expect(url).toBe(`https://media.example/${relUrl}`)
  expect(server.upload).toHaveBeenLastCalledWith('https://media.example', '/a.png', expect.objectContaining({ key: relUrl, OSSAccessKeyId: 'id' }), undefined)

  server.upload.mockResolvedValueOnce(503)
  await expect(ossUpload('/a.png')).rejects.toThrow('上传失败，请重试')
  expect(server.getStsToken).toHaveBeenCalledTimes(2)

  // Rejected before they expire
  server.upload.mockResolvedValueOnce(403)
  await ossUpload('/a.png')
  expect(server.getStsToken).toHaveBeenCalledTimes(3)

  vi.advanceTimersByTime(60_000)
  await ossUpload('/a.png')
  expect(server.getStsToken).toHaveBeenCalledTimes(4)
})
