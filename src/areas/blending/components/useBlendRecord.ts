import type { BlendingRecordForm } from '@/api/records/blending'
import type { Id } from '@/api/types'
import { coalSourceApi } from '@/api/coal-source'
import { useChanging } from '@/composables/useChanging'
import { toast, wasHandled } from '@/platform'
import { holds } from '@/utils/sent-values'
import { markBlendingRecordsStale } from './records'

/** The longest time in ms that the page's buttons stay disabled while a new record is being saved. */
const timeout = 3000

/** Saves each finished blend and can add the newest one to the favourites. */
export function useBlendRecord() {
  let id: Id | undefined
  let newest: BlendingRecordForm | undefined

  async function store(form: BlendingRecordForm) {
    const answer = await coalSourceApi.createAiCoalBlendingRecord(form).catch(error => wasHandled(error) ? undefined : { ok: false, msg: '', data: null })
    // Without an answer, the record may still have been saved. Usually, the user has already seen a message about this.
    if (!answer || answer.data?.id)
      markBlendingRecordsStale()
    if (!answer || newest !== form)
      return
    if (answer.ok && answer.data?.id)
      id = answer.data.id
    else
      toast(answer.msg || '保存配煤记录失败')
  }

  const readNewest = async () => (await coalSourceApi.getAiCoalBlendingRecordPage({ page: 1, size: 1 })).results?.[0]

  async function findStored(): Promise<Id | undefined> {
    const record = newest && await readNewest()
    return record && holds(record, newest!) ? record.id : undefined
  }

  const send = useChanging({
    send: coalSourceApi.favoriteAiCoalBlendingRecord,
    verify: async (payload: { id: Id }) => {
      const record = await readNewest()
      if (record?.id !== payload.id)
        throw new Error('Another blend has been kept since')
      return record.is_favorite === 1
    },
    done: '收藏成功',
    failureText: '收藏失败',
  })

  return {
    /** Call it without a form if the result isn't worth saving. */
    async keep(form?: BlendingRecordForm): Promise<void> {
      id = undefined
      newest = form
      if (form)
        await Promise.race([store(form), new Promise(resolve => setTimeout(resolve, timeout))])
    },
    async favourite(): Promise<void> {
      id ??= await findStored()
      if (id === undefined)
        return toast('暂无可收藏的方案')
      const { ok, msg } = await send({ id })
      toast(ok ? '收藏成功' : msg)
    },
  }
}
