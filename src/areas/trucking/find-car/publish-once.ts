import type { NewTransportOrder } from '@/api/records/trucking'
import type { ApiResponse, Id } from '@/api/types'
import type { Sent } from '@/composables/unanswered'
import { useIdempotentSend } from '@/composables/useIdempotentSend'
import { ask, readStored } from '@/platform'
import { withTimeout } from '@/utils/with-timeout'

declare module '@/platform/storage' {
  interface StoredValues {
    /** Per user and company: requests without a usable response. Kept when another user signs in, or they might be sent twice. */
    [key: `findCarPublish:${string}:${string}`]: Sent[]
  }
}

export interface PublishAnswer<Data> extends ApiResponse<Data> {
  /** An earlier request was sent, not the one in the form. */
  recoveredPrevious?: boolean
}

/** JSON for comparisons: the order of the fields doesn't matter, and null equals undefined. */
export function canonicalJson(value: unknown): string {
  if (Array.isArray(value))
    return `[${Array.from(value, canonicalJson).join()}]`
  if (typeof value === 'object' && value !== null) {
    const fields = new Map(Object.entries(value))
    return `{${[...fields.keys()].sort().map(name => `${JSON.stringify(name)}:${canonicalJson(fields.get(name))}`).join()}}`
  }
  return JSON.stringify(value) ?? 'null'
}

const randomLetters = () => Math.random().toString(36).slice(2, 12)

const timeout = 20_000
const unclear = '发布结果暂未确认，请重试确认上次结果'

/** The storage key for requests of the current company, or of the company for which a form was opened. */
function findKey(company?: Id) {
  const user = readStored('userInfo')
  return user?.id && user.buyerCompany?.id ? `findCarPublish:${user.id}:${company ?? user.buyerCompany.id}` as const : undefined
}

const running = new Set<string>()

const refusal = (msg: string) => ({ ok: false, msg, data: undefined })

/** The user doesn't want to check the earlier request now. */
class Postponed extends Error {}

/** Publishes a truck request only once, even if a response is lost or the user taps twice. Other orders are simply sent. */
export async function publishFindCarOnce<Data>(
  order: NewTransportOrder,
  submit: (order: NewTransportOrder) => Promise<ApiResponse<Data>>,
): Promise<PublishAnswer<Data | undefined>> {
  if (order.order_type !== '想找车')
    return submit(order)
  const current = findKey()
  const key = findKey(order.seller_org_id)
  if (!key)
    throw new Error('请登录并选择发布企业')
  if (running.has(key))
    return refusal('正在发布，请稍候')
  running.add(key)
  let recoveredPrevious = false
  const publish = useIdempotentSend({
    async send(sent: NewTransportOrder, id) {
      if (findKey() !== current)
        throw new Error('登录账号或企业已变更，请重新发布')
      return withTimeout(submit({ ...sent, publish_request_id: id }), timeout)
    },
    newId: () => `fc${Date.now().toString(36)}${randomLetters()}${randomLetters()}`,
    async resume(earlier, order) {
      recoveredPrevious = canonicalJson(earlier) !== canonicalJson(order)
      if (recoveredPrevious && !await confirmRecovery())
        throw new Postponed()
      return earlier
    },
    keepAs: { key },
    loading: '加载中...',
    done: '发布成功',
    failureText: '发布失败，请重试',
    unclear,
  })
  try {
    const answer = await publish(order)
    return { ...answer, recoveredPrevious, msg: recoveredPrevious && answer.ok ? '上次货源已发布成功，当前填写内容已保留' : answer.msg }
  }
  catch (error) {
    if (error instanceof Postponed)
      return refusal('当前内容已保留，请先确认上次发布结果')
    throw error
  }
  finally {
    running.delete(key)
  }
}

const confirmRecovery = async () => await ask({
  title: '确认上次发布结果',
  text: '上次发布结果尚未确认。先按上次内容重试确认，当前填写的内容会保留。',
  yes: '确认结果',
  no: '取消',
}).catch(() => 'closed') === 'yes'
