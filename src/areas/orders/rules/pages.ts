import type { DetailBill, SaleOrder } from '@/api/records/orders'
import { navigateWithQuery } from '@/utils/navigation'

/** Pages that are opened in the same way from several places. */

const folder = '/subPackages/mine-package/order'

export const openEvaluation = ({ id, seller_org_id, goods_id, goods_show_name }: SaleOrder | DetailBill): Promise<boolean> =>
  navigateWithQuery(`${folder}/order-evaluation`, { seller_org_id, goods_id, goods_detailed_order_id: id, goods_show_name })

/** Shows where these trucks are, beginning with the first one. */
export const openTracking = (trucks: DetailBill[]): Promise<boolean> =>
  navigateWithQuery(`${folder}/logistics-center`, { list: trucks })
