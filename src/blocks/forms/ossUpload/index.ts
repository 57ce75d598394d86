import { accountApi } from '@/api/account'
import type { StsToken } from '@/api/records/login'
import { upload, whenEvent } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { buildObjectKey, buildUploadForm } from './upload-form'

export interface OssUploadResult {
  /** The full URL. */
  url: string
  /** The path within the store, as records contain it. */
  relUrl: string
}

/** Kept only in memory: anyone who has this token can write to the store. */
let cachedStsToken: StsToken | undefined
whenEvent('logout-refresh', () => cachedStsToken = undefined)

async function getCachedStsToken(): Promise<StsToken | undefined> {
  if (cachedStsToken?.endTime && Date.now() < new Date(cachedStsToken.expiration).getTime())
    return cachedStsToken
  cachedStsToken = undefined
  const response = await accountApi.getStsToken().catch(() => undefined)
  cachedStsToken = response?.data
  return response?.data
}

async function send(path: string, key: string, progress?: (percent: number) => void): Promise<number> {
  const token = await getCachedStsToken()
  if (!token)
    throw new Error('获取oss token失败')
  const status = await upload(ossBaseUrl.replace(/\/$/, ''), path, buildUploadForm(key, token), progress)
  if (status === 403 && token === cachedStsToken)
    cachedStsToken = undefined
  return status
}

/** Uploads a local picture or video directly to the object store. `progress` is called with the percentage. */
export async function ossUpload(path: string, progress?: (percent: number) => void): Promise<OssUploadResult> {
  const key = buildObjectKey(path)
  const status = await send(path, key, progress)
  // The store may reject credentials before they expire: try once more with new ones.
  if (status !== 200 && (status !== 403 || await send(path, key, progress) !== 200))
    throw new Error('上传失败，请重试')
  return { url: ossBaseUrl + key, relUrl: key }
}
