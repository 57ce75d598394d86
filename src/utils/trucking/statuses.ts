import type { TransportOrder, TransportOrderStatus } from '@/api/records/trucking'
import { numberOf } from '../numbers'
import { carrierPlatform } from './codes'

/** Requests that are neither completed nor cancelled. */
export const openStatuses = ['待认领', '待发布', '待接单', '进行中'] as const satisfies TransportOrderStatus[]

export const endedStatuses = ['已完成', '已取消'] as const satisfies TransportOrderStatus[]

/** The last entry only closes the dialog. */
export const cancelReasons = ['货不走了', '平台没有帮找车', '没有司机接单', '其他', '取消'] as const

/** The status of a request, which also depends on how many trucks have been found so far. */
export function displayTransportStatus({ transport_status, require_vehicle_num, remain_vehicle_num }: Partial<TransportOrder>): string {
  const [wanted, open] = [numberOf(require_vehicle_num), numberOf(remain_vehicle_num)]
  if (transport_status === '已取消')
    return '调车失败'
  if (transport_status === '已完成')
    return '调车成功'
  if (open < wanted && open !== 0)
    return '部分已调车'
  if (open === wanted)
    return '调车中'
  return transport_status ?? ''
}

/** Whether a trip runs on the carriers' platform, where it has to be cancelled in another way. */
export const isZurWaybill = ({ zur_source_id, shipment_enterprise }: { zur_source_id?: unknown; shipment_enterprise?: string | null }): boolean =>
  Number(zur_source_id) > 0 || [carrierPlatform, 'ZUR'].includes(String(shipment_enterprise ?? '').trim())
