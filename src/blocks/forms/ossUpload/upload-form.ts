import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'
import type { StsToken } from '@/api/records/login'
import { randomName } from '@/platform/random'
import { formatDateByPattern } from '@/utils/time'

const policyDuration = 8 * 3_600_000
const largestFile = 1024 ** 3
const pictureExtension = /\.(?:jpe?g|png|gif|webp|bmp|hei[cf])(?=$|\?)/i

/** The path of the file in the store. Anything without the extension of a picture, including videos, gets ".jpg". */
export function buildObjectKey(path: string, now = new Date()): string {
  const extension = pictureExtension.exec(path)?.[0] ?? '.jpg'
  return `trade-store-app/${formatDateByPattern(now, 'YYYY-MM-DD')}/${randomName(30)}${extension}`
}

/**
 * When the policy ends: in eight hours by the phone's clock, but not before the credentials expire. If that clock is slow, the
 * eight hours may already be over.
 */
const policyEnd = ({ expiration }: StsToken, now: number) => Math.max(now + policyDuration, new Date(expiration).getTime() || 0)

/** The form fields for an upload. They include a policy that is signed with the short-lived credentials. */
export function buildUploadForm(key: string, token: StsToken, now = Date.now()): Record<string, string> {
  const policy = btoa(JSON.stringify({
    // eslint-disable-next-line no-restricted-syntax -- the store expects UTC
    expiration: new Date(policyEnd(token, now)).toISOString(),
    conditions: [['content-length-range', 0, largestFile]],
  }))
  const signature = hmac(sha1, utf8ToBytes(token.accessKeySecret), utf8ToBytes(policy))
  return {
    key,
    'success_action_status': '200',
    'OSSAccessKeyId': token.accessKeyId,
    'signature': btoa(String.fromCharCode(...signature)),
    policy,
    'x-oss-security-token': token.securityToken,
  }
}
