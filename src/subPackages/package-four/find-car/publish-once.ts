import type { NewTransportOrder } from '@/api/records/trucking'
import type { ApiResponse } from '@/api/types'
import { ask, readStored, removeStored, withMask, writeStored } from '@/platform'

declare module '@/platform/storage' {
  interface StoredValues {
    /** A request that was sent and not answered, for a user and a company. It outlives a change of user, or it might be sent twice. */
    [key: `findCarPublish:${string}:${string}`]: PendingFindCarPublish
  }
}

/** One attempt to publish. However often it is sent, its number makes it one request. */
export interface PendingFindCarPublish {
  id: string
  /** What was filled in, to tell it from another form. */
  fingerprint: string
  payload: NewTransportOrder
}

export interface PublishAnswer<Data> extends ApiResponse<Data> {
  /** An earlier request was sent, not the one in the form. */
  recoveredPrevious?: boolean
}

/** JSON in which the order of fields makes no difference, nor whether an empty one is there as null or undefined. */
export function canonicalJson(value: unknown): string {
  if (Array.isArray(value))
    return `[${Array.from(value, canonicalJson).join()}]`
  if (typeof value === 'object' && value !== null) {
    const fields = Object.entries(value).sort(([a], [b]) => a < b ? -1 : 1)
    return `{${fields.map(([name, field]) => `${JSON.stringify(name)}:${canonicalJson(field)}`).join()}}`
  }
  return JSON.stringify(value) ?? 'null'
}

const randomLetters = () => Math.random().toString(36).slice(2, 12)

/** What has to be sent now: whatever is still unanswered comes first. */
export function nextAttempt(pending: PendingFindCarPublish | undefined, order: NewTransportOrder) {
  const fingerprint = canonicalJson(order)
  const attempt: PendingFindCarPublish = pending ?? {
    id: `fc${Date.now().toString(36)}${randomLetters()}${randomLetters()}`,
    fingerprint,
    payload: JSON.parse(JSON.stringify(order)),
  }
  return { attempt, isRecovery: attempt.fingerprint !== fingerprint }
}

const longestWait = 20_000

async function inTime<Answer>(answer: Promise<Answer>): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout>
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Error('发布结果暂未确认，请重试确认上次结果')), longestWait)
  })
  return Promise.race([answer, late]).finally(() => clearTimeout(timer))
}

function currentKey() {
  const user = readStored('userInfo')
  return user?.id && user.buyerCompany?.id ? `findCarPublish:${user.id}:${user.buyerCompany.id}` as const : undefined
}

const running = new Set<string>()

const refusal = (msg: string) => ({ ok: false, msg, data: undefined })

/** Makes one request of one filled form, although answers get lost and people tap twice. Other kinds of orders pass through. */
export async function publishFindCarOnce<Data>(
  order: NewTransportOrder,
  submit: (order: NewTransportOrder) => Promise<ApiResponse<Data>>,
): Promise<PublishAnswer<Data | undefined>> {
  if (order.order_type !== '想找车')
    return submit(order)
  const key = currentKey()
  if (!key)
    throw new Error('请登录并选择发布企业')
  if (running.has(key))
    return refusal('正在发布，请稍候')
  running.add(key)
  try {
    const pending = readStored(key)
    const { attempt, isRecovery } = nextAttempt(pending, order)
    if (isRecovery && !await confirmRecovery())
      return refusal('当前内容已保留，请先确认上次发布结果')
    // Stored before it leaves: the app may be closed while it is on its way.
    if (!pending)
      writeStored(key, attempt)
    if (currentKey() !== key)
      throw new Error('登录账号或企业已变更，请重新发布')
    const answer = await withMask('加载中...', () => inTime(submit({ ...attempt.payload, publish_request_id: attempt.id })), { blocks: true })
    if (typeof answer?.ok === 'boolean')
      removeStored(key)
    return { ...answer, recoveredPrevious: isRecovery, msg: isRecovery && answer.ok ? '上次货源已发布成功，当前填写内容已保留' : answer?.msg }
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
