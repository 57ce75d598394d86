import { accountApi } from '@/api/account'
import type { StsToken } from '@/api/records/login'
import { upload, whenEvent } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { buildObjectKey, buildUploadForm } from './upload-form'

export interface OssUploadResult {
  /** The whole address. */
  url: string
  /** The path within the store, which records keep. */
  relUrl: string
}

/** In memory alone: whoever holds it can write to the store. */
let cachedStsToken: StsToken | undefined
whenEvent('logout-refresh', () => cachedStsToken = undefined)

async function getCachedStsToken(): Promise<StsToken | undefined> {
  if (cachedStsToken?.endTime && Date.now() < new Date(cachedStsToken.expiration).getTime())
    return cachedStsToken
  cachedStsToken = undefined
  const answer = await accountApi.getStsToken().catch(() => undefined)
  cachedStsToken = answer?.data
  return answer?.data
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

/** Sends a picture or video of the phone straight to the object store. `progress` hears percents. */
export async function ossUpload(path: string, progress?: (percent: number) => void): Promise<OssUploadResult> {
  const key = buildObjectKey(path)
  const status = await send(path, key, progress)
  // The store may end credentials before their time: new ones get a second try.
  if (status !== 200 && (status !== 403 || await send(path, key, progress) !== 200))
    throw new Error('上传失败，请重试')
  return { url: ossBaseUrl + key, relUrl: key }
}
