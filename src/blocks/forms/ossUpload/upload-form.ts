import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'
import type { StsToken } from '@/api/records/login'
import { randomName } from '@/platform/random'
import { formatDateByPattern } from '@/utils/time'

const policyLasts = 8 * 3_600_000
const largestFile = 1024 ** 3
const pictureEnding = /\.(?:jpe?g|png|gif|webp|bmp|hei[cf])(?=$|\?)/i

/** Where the store keeps the file. Whatever isn't named like a picture, videos included, ends in ".jpg". */
export function buildObjectKey(path: string, now = new Date()): string {
  const ending = pictureEnding.exec(path)?.[0] ?? '.jpg'
  return `trade-store-app/${formatDateByPattern(now, 'YYYY-MM-DD')}/${randomName(30)}${ending}`
}

/** Where the phone's clock is slow, the policy lasts as long as the credentials: their end is the back end's time. */
const endOf = ({ expiration }: StsToken, now: number) => Math.max(now + policyLasts, new Date(expiration).getTime() || 0)

/** The fields that let the store take the file: a policy, signed with the short-lived credentials. */
export function buildUploadForm(key: string, token: StsToken, now = Date.now()): Record<string, string> {
  const policy = btoa(JSON.stringify({
    // eslint-disable-next-line no-restricted-syntax -- a moment, which the store reads as such
    expiration: new Date(endOf(token, now)).toISOString(),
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
