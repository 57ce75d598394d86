import { randomUUID } from 'node:crypto'
import type { LoginCaptchaChallenge, SliderTrackPoint, SmsCodeRequest } from '@/api/records/login'
import { answer, get, post, refuse, visitor } from '../../portal'
import type { VisitorCall } from '../../portal'
import { drawPuzzle } from '../../puzzle'
import { collection, now } from '../../records'
import { findCodeProblem, sendCode } from '../../sms'
import { signIn } from './account'

interface Captcha {
  id: string
  mobile: string
  /** Where the piece belongs. */
  x: number
  y: number
  made: number
}

export const captchas = collection<Captcha>('captchas')

const minutesValid = 3
/** About four pixels on a phone, as a finger is less precise than a mouse. */
const tolerance = 8

const isMobile = (text: unknown): text is string => /^1\d{10}$/.test(String(text))

post('/buyer_user/login_captcha/generate', visitor(({ body: { mobile } }) => {
  if (!isMobile(mobile))
    return refuse('请输入有效手机号')
  captchas.where(one => one.mobile === mobile).forEach(one => captchas.remove(one.id))
  const id = randomUUID()
  const { x, y, backgroundImage, sliderImage } = drawPuzzle(id)
  captchas.add({ id, mobile, x, y, made: now().getTime() })
  return answer({ challengeId: id, answerY: y, startX: 0, backgroundImage, sliderImage } satisfies LoginCaptchaChallenge)
}))

post('/buyer_user/send_login_sms_code', visitor(({ body }) => {
  const { mobile, challengeId } = body as SmsCodeRequest
  const captcha = captchas.get(challengeId)
  // Each puzzle allows one try, so that nobody finds the place by trial and error.
  captchas.remove(challengeId)
  if (captcha?.mobile !== mobile || now().getTime() - captcha.made > minutesValid * 60_000)
    return refuse('验证已过期，请重试')
  if (!isSolved(captcha, body))
    return refuse('验证未通过，请重试')
  return answer({ retryAfter: sendCode(mobile, '登录') }, '验证码已发送')
}))

/** Whether the piece is in its place, and was dragged there step by step. */
export function isSolved({ x, y }: Pick<Captcha, 'x' | 'y'>, { finalX, finalY, durationMs, track }: SmsCodeRequest): boolean {
  const isPoint = (point: SliderTrackPoint) => point.y === y && point.x >= 0 && point.x <= 480
  const last = track?.at(-1)
  return Math.abs(finalX - x) <= tolerance
    && finalY === y
    && durationMs >= 100
    && track.length > 2
    && track.every(isPoint)
    && track.every((point, i) => point.t >= (track[i - 1]?.t ?? 0))
    && last?.x === finalX
    && last.t === durationMs
}

/** Users who are signed in with this number get their current record without a code. */
function refresh({ user, request }: VisitorCall, phone: unknown) {
  if (!user || user.phone !== phone)
    return refuse('登录状态已失效，请重新登录')
  return answer({ ...signIn(user.phone), token: request.headers.get('authorization') }, '登录成功')
}

post('/buyer_user/get_buyer_user_login', visitor((call) => {
  const { phone, code, access_token, openid } = call.body
  if (code !== undefined) {
    const problem = isMobile(phone) ? findCodeProblem(phone, '登录', code) : '请输入有效手机号'
    return problem ? refuse(problem) : answer(signIn(phone), '登录成功')
  }
  if (access_token !== undefined) {
    // Stands in for the mobile carrier, whose tokens contain the number that they belong to.
    const isOwn = isMobile(phone) && access_token === `one-click-${phone}` && openid === `sim-${phone}`
    return isOwn ? answer(signIn(phone), '登录成功') : refuse('一键登录失败，请使用验证码登录')
  }
  return refresh(call, phone)
}))

/** Despite its address it sends no code. */
get('/buyer_user/get_verification_code', call => refresh(call, call.query.phone))

const pushDevices = collection<{ id: string; user_id?: number; type: string }>('push devices')

post('/push_device/insert_push_device_id', visitor(({ user, body: { device_id, type } }) => {
  if (!device_id)
    return refuse('缺少设备号')
  pushDevices.add({ id: String(device_id), user_id: user?.id, type: String(type) })
  return answer()
}))
