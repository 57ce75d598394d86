/*
 * Covers coal sources, blending records and the blending calculation, and the lookup of mines,
 * factories, parks and stations. The entries share one client and keep no state of their own. A
 * user's own sources are created from a form type but updated with the full record type, id
 * included. Many single-record lookups may answer null, so callers must check `data` before using
 * it.
 */
import { client } from './client'
import type { AiCoalSource, AiCoalSourceForm, AssayReading, BlendingRecordForm, LinearConstraintRequest, LinearConstraintResult, QuotaBlendingRequest, QuotaBlendingResult, StoredBlendingRecord } from './records/blending'
import type { CoalSourceEntity, CountedArea } from './records/coal-sources'
import type { DictionaryEntry } from './records/dictionaries'
import type { GoodsItem } from './records/goods'
import { defineService, get, loadingBar, page, post, postWhole } from './service'
import type { ApiResponse, Id, PageQuery, PageResult } from './types'

/**
 * `true` is a literal type, so a caller that leaves `show_coal` out or passes false doesn't
 * compile.
 */
interface NameQuery { short_name: string; show_coal: true }

/** `QuotaBlendingRequest` is the older kind of request, and has its own kind of response. */
interface BlendCall {
  /**
   * TypeScript tries the signatures from the top, so a body that fits both is given this result
   * type.
   */
  (body: LinearConstraintRequest): Promise<ApiResponse<LinearConstraintResult | null>>
  (body: QuotaBlendingRequest): Promise<ApiResponse<QuotaBlendingResult | null>>
}

/**
 * `getOneTradeDictionary` uses the same address as the entry in `dictionaryApi`, so a change to
 * one usually concerns the other.
 */
export const coalSourceApi = defineService(client, {
  getAiCoalSourceList: get<void, AiCoalSource[]>('/ai/coal-source/list'),
  getAiCoalSourceDetail: get<{ id: Id }, AiCoalSource | null>('/ai/coal-source/detail', loadingBar),
  createAiCoalSource: post<AiCoalSourceForm, AiCoalSource | null>('/ai/coal-source/create'),
  updateAiCoalSource: postWhole<AiCoalSource, AiCoalSource | null>('/ai/coal-source/update'),
  recognizeAiCoalSource: post<{ fileUrl: string }, AssayReading | null>('/ai/coal-source/recognize'),
  createAiCoalBlendingRecord: post<BlendingRecordForm, { id: Id } | null>('/ai/coal-blending-record/create'),
  favoriteAiCoalBlendingRecord: post<{ id: Id }>('/ai/coal-blending-record/favorite'),
  getAiCoalBlendingRecordPage: page<StoredBlendingRecord>('/ai/coal-blending-record/page'),
  getAiCoalBlendingDemandHistoryPage: page<StoredBlendingRecord>('/ai/coal-blending-record/demand-history-page'),
  getMineOrFactoryById: get<{ id: Id }, CoalSourceEntity | null>('/platform_coal_mine/get_mine_or_factory_by_id'),
  getOneTradeDictionary: post<{ dictionary_code: string }, DictionaryEntry[]>('/tradeDictionary/get_one_tradeDictionary'),
  getCoalMinePage: page<CoalSourceEntity>('/platform_coal_mine/get_coal_mine_page'),
  // Written out instead of using `page`, to add `total` to the result type. It is optional, so a
  // caller must cope without it.
  getQueryCoalPage: client => (query: PageQuery): Promise<PageResult<CoalSourceEntity> & { total?: number }> => client.post('/coal_data/get_query_coal_page', query),
  getCoalFactoryPage: page<CoalSourceEntity>('/platform_coal_factory/get_coal_factory_page'),
  getPlatformParkPage: page<CoalSourceEntity>('/platform_park/get_platform_park_page'),
  getCoalMineByName: post<NameQuery, CoalSourceEntity[]>('/platform_coal_mine/get_coal_mine_by_name'),
  getCoalFactoryByName: post<NameQuery & { is_park_area: 1; coal_factory_type: string }, CoalSourceEntity[]>('/platform_coal_factory/get_coal_factory_by_name'),
  getCoalMineById: get<{ id: Id }, CoalSourceEntity | null>('/platform_coal_mine/get_coal_mine_by_id'),
  getCoalFactoryById: get<{ id: Id }, CoalSourceEntity | null>('/platform_coal_factory/get_coal_factory_by_id'),
  getPlatformParkById: get<{ id: Id }, CoalSourceEntity | null>('/platform_park/get_platform_park_by_id'),
  getPageSellerGoods: page<GoodsItem>('/seller_goods/get_page_seller_goods'),
  getPlatformStationPage: page<CoalSourceEntity>('/platform_station/get_platform_station_page'),
  getPlatformStationById: get<{ id: Id }, CoalSourceEntity | null>('/platform_station/get_platform_station_by_id'),
  platformCoalMineNumber: post<void, CountedArea[]>('/platform_coal_mine/platform_coal_mine_number'),
  platformCoalFactoryNumber: post<void, CountedArea[]>('/platform_coal_factory/platform_coal_factory_number'),
  // The body is widened to `object` and the result to `any` so that one function fits both
  // signatures of `BlendCall`. The compiler therefore checks callers against those signatures, but
  // not whether the answer matches the kind of request; the body goes out unchanged to the same
  // address either way.
  getLinearConstraint: (client): BlendCall => (body: object): Promise<any> => client.post('/platform_coal_factory/get_linear_constraint', body),
})
