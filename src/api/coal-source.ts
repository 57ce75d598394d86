import { client } from './client'
import type { GoodsItem } from './records/goods'
import { defineService, get, page, post } from './service'
import type { ApiResponse, Json } from './types'

export const coalSourceApi = defineService(client, {
  getAiCoalSourceList: get<void>('/ai/coal-source/list'),
  getAiCoalSourceDetail: get('/ai/coal-source/detail', '加载中'),
  createAiCoalSource: post('/ai/coal-source/create'),
  updateAiCoalSource: post('/ai/coal-source/update'),
  recognizeAiCoalSource: post('/ai/coal-source/recognize'),
  createAiCoalBlendingRecord: post('/ai/coal-blending-record/create'),
  favoriteAiCoalBlendingRecord: post('/ai/coal-blending-record/favorite'),
  getAiCoalBlendingRecordPage: page('/ai/coal-blending-record/page'),
  getAiCoalBlendingDemandHistoryPage: page('/ai/coal-blending-record/demand-history-page'),
  getMineOrFactoryById: get('/platform_coal_mine/get_mine_or_factory_by_id'),
  getOneTradeDictionary: post('/tradeDictionary/get_one_tradeDictionary'),
  getCoalMinePage: page('/platform_coal_mine/get_coal_mine_page'),
  getQueryCoalPage: page('/coal_data/get_query_coal_page'),
  getCoalFactoryPage: page('/platform_coal_factory/get_coal_factory_page'),
  getPlatformParkPage: page('/platform_park/get_platform_park_page'),
  getCoalMineByName: post('/platform_coal_mine/get_coal_mine_by_name'),
  getCoalFactoryByName: post('/platform_coal_factory/get_coal_factory_by_name'),
  getCoalMineById: get('/platform_coal_mine/get_coal_mine_by_id'),
  getCoalFactoryById: get('/platform_coal_factory/get_coal_factory_by_id'),
  getPlatformParkById: get('/platform_park/get_platform_park_by_id'),
  getPageSellerGoods: page<GoodsItem>('/seller_goods/get_page_seller_goods'),
  getPlatformStationPage: page('/platform_station/get_platform_station_page'),
  getPlatformStationById: get('/platform_station/get_platform_station_by_id'),
  platformCoalMineNumber: post('/platform_coal_mine/platform_coal_mine_number'),
  platformCoalFactoryNumber: post('/platform_coal_factory/platform_coal_factory_number'),
  getLinearConstraint: client => (body: Json = {}): Promise<ApiResponse> => client.post('/platform_coal_factory/get_linear_constraint', body),
})
