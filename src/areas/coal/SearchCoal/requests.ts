import { coalSourceApi } from '@/api/coal-source'
import { keywordFilter, newestFirst, platformOrder } from '@/api/query'
import type { CoalSourceEntity, CoalSourceWord } from '@/api/records/coal-sources'
import type { PageQuery, PageResult } from '@/api/types'
import type { Choices } from './filters'
import { filterEntries, nameEntries } from './filters'

/**
 * Loads one page of a kind of source. Mines and yards can be searched by name and filtered, stations can only be searched, and
 * parks neither.
 */
export function loadSources(kind: CoalSourceWord, range: Pick<PageQuery, 'page' | 'size'>, words: string, choices: Choices): Promise<PageResult<CoalSourceEntity>> {
  if (kind === '园区')
    return coalSourceApi.getPlatformParkPage({ ...range, param: [], sort: newestFirst })
  if (kind === '集运站') {
    return coalSourceApi.getPlatformStationPage({
      ...range,
      param: keywordFilter(words, ['station_name'], 'search'),
      sort: newestFirst,
    })
  }
  const query: PageQuery = {
    ...range,
    param: [...nameEntries(words), { field: 'show_coal', value: true }, ...filterEntries(kind, choices)],
    sort: platformOrder,
  }
  if (kind === '煤矿')
    return coalSourceApi.getCoalMinePage(query)
  return coalSourceApi.getCoalFactoryPage({ ...query, param: [...query.param!, { field: 'coal_factory_type', value: '煤厂' }] })
}
