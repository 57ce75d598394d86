import type { ZurCancelResult } from '@/api/records/freight-network'

/** The decision of the carriers' platform isn't known yet. */
export const isCancelOpen = ({ state }: ZurCancelResult): boolean => ['PENDING', 'ACCEPTED', 'UNKNOWN'].includes(state)

export function cancelResultText({ state, projected, coordinationPending, conflict }: ZurCancelResult): string {
  if (conflict)
    return '收到 ZUR 取消事实，但本地取消结果存在冲突，已保留记录，请联系平台核实。'
  if (state === 'RESULT_CONFIRMED' && projected) {
    return coordinationPending
      ? '运单已取消，司机车辆状态同步处理中或待核实，请稍后查询。'
      : '运单已取消，司机车辆已释放或由其他运单接续。'
  }
  // RESULT_CONFIRMED without `projected`: the carriers' platform has confirmed it, but the trip isn't updated here yet.
  if (['ACCEPTED', 'PENDING', 'RESULT_CONFIRMED'].includes(state))
    return 'ZUR 已受理，最终取消结果尚未确认。'
  if (state === 'UNKNOWN')
    return '取消结果待核实，请勿重复提交。'
  return state === 'REJECTED' ? 'ZUR 未确认取消，请核实原操作后再处理。' : '本次取消尚未提交。'
}
