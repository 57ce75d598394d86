import { keywordFilter, newestFirst, oneOf } from '@/api/query'
import type { FilterEntry, Id, PageQuery } from '@/api/types'
import type { StatusQuery } from '@/components/status-list/useStatusList'

const isOneOf = (...states: string[]) => oneOf('traffic_status', states, '=')

const filters = {
  全部: [],
  待装货: isOneOf('待装货'),
  待卸货: isOneOf('待卸货'),
  已卸货: [...isOneOf('结算中', '已卸货'), { field: 'pay_status_transport', operation: '!=', value: '支付成功' }],
  已完成: isOneOf('待评价', '已完成'),
} satisfies Record<string, FilterEntry[]>

export type TripTab = keyof typeof filters
export const tripTabs = Object.keys(filters) as TripTab[]

const searched = ['vehicle_plate_num', 'short_name_end_address', 'short_name_start_address', 'traffic_order_num']

/** Query for a shipper's trips, or only for those of one freight order. */
export const tripsQuery = ({ page, size, tab, text }: StatusQuery<TripTab>, company: Id = '', orderId?: Id): PageQuery => ({
  page,
  size,
  sort: newestFirst,
  param: [
    { field: 'order_type', value: '网络货运' },
    { field: 'seller_org_id', value: company },
    ...keywordFilter(text, searched, 'searchValue'),
    ...filters[tab],
    ...orderId ? [{ field: 'transport_order_id', operation: '=' as const, value: orderId }] : [],
  ],
})
