import { freightNetworkApi } from '@/api/freight-network'
import { isRefused } from '@/api/request-transport'
import type { ShipperWaybill, ZurCancelResult } from '@/api/records/freight-network'
import { detailRow } from '@/blocks/records/detail-rows/detail-rows'
import { UnansweredError } from '@/composables/sending'
import { confirmChanges } from '@/composables/useChangeConfirmation'
import { useChanging } from '@/composables/useChanging'
import { abortIfPageLeft, ask, signedInUser, toast, withLoadingBar } from '@/platform'
import { unwrapOkData } from '@/utils/request-guards'
import { isZurWaybill } from '@/utils/trucking'
import { cancelResultText, isCancelOpen } from './cancel-result'

/** Cancels a trip. The older channel does so at once, while the carriers' platform decides later. */
export function useCancelling(changed: () => void) {
  const cancelAtOnce = useChanging({
    send: freightNetworkApi.channelTrafficTransport,
    verify: async ({ id }) => unwrapOkData(await freightNetworkApi.getTransportTraffic({ id }))?.traffic_status === '已取消',
    done: '运单已取消',
    failureText: '操作失败',
  })

  /**
   * If the trip's status has changed, the user has to confirm that first, unless the trip is already cancelled. The result is
   * read later.
   */
  const cancelOnPlatform = useChanging({
    confirmChanges: ({ id }, seen) => confirmChanges([detailRow('运单状态', seen)], async () => {
      const { traffic_status } = unwrapOkData(await freightNetworkApi.getTransportTraffic({ id }))
      return [detailRow('运单状态', traffic_status === '已取消' ? seen : traffic_status)]
    }),
    // A refusal by HTTP status counts like any other refusal, since the result is read afterwards. After the session has ended,
    // it can't be read.
    send: (payload: { id: ShipperWaybill['id']; cancelRemark?: string }, _seen: ShipperWaybill['traffic_status']) => freightNetworkApi.cancelZurWaybill(payload).catch((error) => {
      if (!isRefused(error) || !signedInUser())
        throw error
      return { ok: false, msg: '', data: undefined }
    }),
    verify: () => Promise.reject(new Error('The platform decides later')),
    failureText: '取消请求未完成，正在查询原结果',
    unclear: '取消请求结果待核实，正在查询原结果',
    loading: '加载中...',
  })

  async function readResult(id: ShipperWaybill['id']): Promise<ZurCancelResult | undefined> {
    const unavailable = '取消结果暂不可用，请稍后查询'
    const answer = await abortIfPageLeft(withLoadingBar(freightNetworkApi.getZurWaybillCancelResult({ id }), '加载中...').catch(() => undefined))
    if (answer?.ok && answer.data)
      return answer.data
    toast(answer?.msg || unavailable)
  }

  /** Shows the result. As long as the platform's decision isn't known, the user can have the result read again. */
  async function tellResult(id: ShipperWaybill['id']): Promise<void> {
    const result = await readResult(id)
    if (!result)
      return
    const isOpen = isCancelOpen(result)
    const answer = await ask({ title: '取消运单结果', text: cancelResultText(result), yes: isOpen ? '查询结果' : '知道了', no: isOpen && '关闭' })
    if (isOpen && answer === 'yes')
      await tellResult(id)
  }

  /**
   * Takes the trip as it was when the dialog opened, and returns true if the dialog can close. On the carriers' platform the same
   * trip can be cancelled again, which also shows the result again.
   */
  return async (trip: ShipperWaybill, reason: string): Promise<boolean> => {
    if (!isZurWaybill(trip)) {
      if (!reason) {
        toast('请输入取消运单原因')
        return false
      }
      const { ok, msg } = await cancelAtOnce({ id: trip.id, reason })
      toast(msg, { ms: 1500 })
      if (ok)
        changed()
      return ok
    }
    const cancelling = cancelOnPlatform({ id: trip.id, cancelRemark: reason || undefined }, trip.traffic_status).catch((error) => {
      if (!(error instanceof UnansweredError))
        throw error
    })
    void abortIfPageLeft(cancelling).then(() => tellResult(trip.id)).then(changed)
    const answer = await cancelling
    if (answer?.ok === false)
      toast(answer.msg)
    changed()
    return true
  }
}
