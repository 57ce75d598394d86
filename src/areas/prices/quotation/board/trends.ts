import { quotationApi } from '@/api/quotation'
import type { QuotePriceItem } from '@/api/records/quotations'
import type { ChartRecord } from '@/utils/chart-data'
import { buildPeriodSeries } from '@/utils/chart-data'
import type { QuoteSide } from '@/utils/quotes'
import { unwrapOkData } from '@/utils/request-guards'

/** The price of a quoted product in the last week, month and year. Fails when the back end refuses. */
export async function loadTrends({ id, block_type }: Pick<QuotePriceItem, 'id' | 'block_type'>, side: QuoteSide): Promise<ChartRecord[]> {
  const trend = unwrapOkData(await quotationApi.getCoalPriceTrend({ id, blockType: block_type }))
  return buildPeriodSeries(trend, side === 'one' ? 'oneVotePrice' : 'twoVotePrice')
}
