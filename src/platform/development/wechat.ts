import { reactive } from 'vue'
import { setForeground } from '../foreground'
import { PlatformError } from '../host'
import { showLayer } from '../layers'
import type { Outcome, ShareRequest, Wechat } from '../wechat'
import type { Offer, Visit } from './WechatSheet.vue'
import WechatSheet from './WechatSheet.vue'

/** Shows WeChat, with this app in the background. `settle` runs after the user's answer, before the app is back in the foreground. */
async function visitWechat(visit: Visit, settle = async (outcome: Outcome) => outcome): Promise<Outcome> {
  setForeground(false)
  const answer = await showLayer<Outcome | 'silent'>(WechatSheet, { visit }, 'cancelled')
  const outcome = await settle(answer === 'silent' ? 'done' : answer)
  setForeground(true)
  return answer === 'silent' ? new Promise(() => {}) : outcome
}

const kinds = { 0: '网页', 5: '小程序卡片', image: '图片' }

function share(request: ShareRequest): Promise<Outcome> {
  return visitWechat({
    title: request.scene === 'WXSceneTimeline' ? '分享到朋友圈' : '发送给朋友',
    picture: request.imageUrl,
    rows: {
      类型: kinds[request.type],
      标题: request.title,
      描述: request.type === 0 ? request.summary : undefined,
      链接: request.type === 0 ? request.href : undefined,
      小程序: request.type === 5 ? request.miniProgram.id : undefined,
      页面: request.type === 5 ? request.miniProgram.path : undefined,
      备用网页: request.type === 5 ? request.miniProgram.webUrl : undefined,
    },
  })
}

interface PaymentRecord { id: string; kind: string; yuan: number }

/** The order contains no amount. On a real phone WeChat asks its own server; here the sample back end knows the payment. */
async function findPayment(id: unknown): Promise<PaymentRecord | undefined> {
  const answer = await fetch('/control/records/payments').catch(() => undefined)
  const payments = answer?.ok ? await answer.json() as PaymentRecord[] : []
  return payments.find(payment => payment.id === id)
}

async function pay(order: unknown): Promise<Outcome> {
  const { prepayid } = (order ?? {}) as { prepayid?: unknown }
  const payment = await findPayment(prepayid)
  return visitWechat({
    title: '微信支付',
    amount: payment?.yuan,
    rows: { 内容: payment?.kind, 预付单: prepayid ? String(prepayid) : '（没有预付单号）' },
  }, reportTo('/sample/payments', { prepayid }))
}

/** Reports the payment to the back end before the app is back in the foreground, so that a page that looks then finds the order paid. */
const reportTo = (address: string, paid: object) => async (outcome: Outcome): Promise<Outcome> => {
  if (outcome !== 'done')
    return outcome
  const answer = await fetch(address, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(paid) })
    .catch(() => undefined)
  if (answer?.ok)
    return 'done'
  console.error('The sample back end knows no such payment', paid)
  return 'failed'
}

export const wechat: Wechat = {
  pays: true,
  share,
  pay,
  async openMiniProgram({ id, path }) {
    // The user ticks them in the sheet.
    const offers: Offer[] = reactive(await fetch(`/sample/mini-program?path=${encodeURIComponent(path)}`).then(answer => answer.json(), () => []))
    if (await visitWechat({ title: '打开小程序', rows: { 小程序: id, 页面: path }, offers }, reportTo('/sample/mini-program', { path, offers })) === 'failed')
      throw new PlatformError('failed', 'The mini program did not open')
  },
}
