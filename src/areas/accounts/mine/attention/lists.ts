/*
 * Describes the tabs with what the user follows and how the rows of each are loaded. A tab may be
 * divided into kinds, whose `value` is meant for the third parameter of `load`. The ids of user
 * and company are read anew at each call of `load`, so the list can be built before anybody has
 * signed in.
 */
import { analystApi } from '@/api/analyst'
import { communityApi } from '@/api/community'
import { quotationApi } from '@/api/quotation'
import type { Analyst } from '@/api/records/analysts'
import type { UserAttention } from '@/api/records/community'
import type { FreightRoute, QuoteMineRow } from '@/api/records/quotations'
import type { PageAnswer } from '@/blocks/lists/usePagingList'
import { companyId, userId } from '@/composables/useUser'

export type FollowedRow = QuoteMineRow | FreightRoute | UserAttention | Analyst

interface Tab {
  text: string
  event: string
  kinds?: readonly { text: string; event: string; value?: string }[]
  load(page: number, size: number, kind?: string): Promise<PageAnswer<FollowedRow>>
}

export const tabs: readonly Tab[] = [
  {
    text: '报价',
    event: 'quotation',
    kinds: [
      { text: '块煤', event: 'lump_coal' },
      { text: '籽煤', event: 'seed_coal', value: '籽煤' },
      { text: '原粉煤', event: 'powder_coal', value: '原粉煤' },
      { text: '疆煤', event: 'xinjiang_coal', value: '疆煤' },
    ],
    // 块煤 has no `value`, so a missing type leads to the endpoint for lump coal. The other kinds
    // share an endpoint that takes the type.
    load: (_page, _size, type) => type ? quotationApi.getCoalPriceFollowList({ buyerId: userId(), type }) : quotationApi.getBlockCoalFollowList({ buyerId: userId() }),
  },
  {
    text: '运价',
    event: 'freight',
    kinds: [
      { text: '长途运价', event: 'long_distance_freight', value: '1' },
      { text: '短途运价', event: 'short_distance_freight', value: '0' },
    ],
    // Needs the `value` of a kind: "0" becomes 0, but a missing one would become NaN, which the
    // cast hides from the type check.
    load: (_page, _size, type) => quotationApi.getFetchLineFollow({ buyer_id: userId() ?? '', route_type: Number(type) as 0 | 1 }),
  },
  {
    text: '找煤',
    event: 'lookFor',
    load: (page, size) => communityApi.getUserAttentionList({
      page,
      size,
      sort: [],
      param: [{ field: 'del', value: 0 }, { field: 'user_id', value: userId() }, { field: 'user_company_id', value: companyId() }],
    }),
  },
  {
    text: '金牌分析师',
    event: 'article',
    load: (page, size) => analystApi.getAnalystPage({ page, size, sort: [], param: [{ field: 'user_id', value: userId() }] }),
  },
]
