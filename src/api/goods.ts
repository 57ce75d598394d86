import { client } from './client'
import type { ChartInBounds, HeatCalendar, HeatIndexPoint, PriceTrendChart } from './records/charts'
import type { EnterpriseQuotation } from './records/enterprises'
import type { FreightEstimate, FreightEstimateRequest, GoodsFactoryLocation, GoodsFollow, GoodsGroup, GoodsItem, GoodsPriceAdjustment, GoodsSuggestion, InquiryContact, NewGoodsFollow, PlatformActivityGoods } from './records/goods'
import type { MineProduct } from './records/quotations'
import type { BuyerCompany } from './records/user'
import { bare, defineService, get, getBy, page, post, postEmpty } from './service'
import type { Id, PageQuery, PageResult } from './types'

/** Adds the fields that the back end has left out. */
const wholeChart = ({ categories = [], series = [], minMax = [0, 100] }: Partial<ChartInBounds>): Required<ChartInBounds> =>
  ({ categories, series: series.map(line => ({ ...line, data: line.data ?? [] })), minMax })

export const goodsApi = defineService(client, {
  getSellerGoodsAndDetail: get<{ goodsId: Id }, GoodsItem>('/goods_elasticsearch/get_seller_goods_and_detail'),
  getAllBuyerCompanyByUserId: get<{ user_id?: Id }, BuyerCompany[]>('/buyer_company/get_all_buyer_company_by_user_id'),
  getPriceTrendByGoods: post<{ product_id?: Id; settlement_mode?: string; type: 1 | 2 | 3 }, PriceTrendChart>('/quoted_price_trend/get_price_trend_by_goods'),
  selectBuyerFollowSellerGoodsPage: page<GoodsFollow>('/buyer_follow_seller_goods/select_buyer_follow_seller_goods_page'),
  getGoodsExecuteHistory: post<{ goods_id: Id }, GoodsPriceAdjustment[]>('/seller_goods/get_goods_execute_history'),
  getGoodsFactoryAndProducer: post<{ mine_factory_id?: Id; producer_id?: Id }, { factory: GoodsFactoryLocation | null; producer: GoodsFactoryLocation | null }>('/goods_elasticsearch/get_goods_factory_and_producer'),
  getCoalMineGoodsTrendGroupELT: get<void, MineProduct[]>('/goods_elasticsearch/get_coal_mine_goods_trend_group_elt'),
  getCoalMineGoodsTrendGroupCT: get<void, MineProduct[]>('/goods_elasticsearch/get_coal_mine_goods_trend_group_ct'),
  getCoalMineGoodsTrend: post<{ id: Id; specify_time: '近一个月' | '近半年' | '近一年' }, ChartInBounds>('/goods_elasticsearch/get_coal_mine_goods_trend'),
  getEnterpriseGoods: getBy<EnterpriseQuotation | null>('id', '/enterprise_quotation/get_enterprise_goods'),
  getSimilarSellerGoods: get<{ id: Id }, GoodsItem[]>('/seller_goods/get_similar_seller_goods'),
  getDescribe: post<{ id?: Id; product_type?: string }, InquiryContact[]>('/buyer_user/get_describe'),
  getTypeProductList: page<GoodsItem>('/goods_elasticsearch/get_type_product_list'),
  getGoodsListByMineFactoryPage: page<GoodsGroup>('/goods_elasticsearch/get_goods_list_by_mine_factory_page'),
  getGoodsListHighlight: post<{ name: string }, GoodsSuggestion[]>('/goods_elasticsearch/get_goods_list_highlight'),
  getSellerGoodsPageJingangDistrict: post<PageQuery, { targetList: GoodsItem[]; total?: number }>('/seller_goods/get_seller_goods_page_jingang_district'),
  /** Returns goods, or mines and factories with their goods, depending on the filter `source` of the query. */
  getGoodsListAi: client => <Row = GoodsItem | GoodsGroup>(query: PageQuery): Promise<PageResult<Row> & { total?: number; data?: { total?: number; totalElements?: number } }> =>
    client.post('/goods_elasticsearch/get_goods_list_ai', query),
  delBuyerFollowSellerGoods: get<{ id: Id }>('/buyer_follow_seller_goods/del_buyer_follow_seller_goods'),
  insertBuyerFollowSellerGoods: post<NewGoodsFollow>('/buyer_follow_seller_goods/insert_buyer_follow_seller_goods'),
  getGoodsListByCoalFactoryPage: page<GoodsGroup>('/goods_elasticsearch/get_goods_list_by_coal_factory_page'),
  getPlatformActivityGoods: get<void, PlatformActivityGoods[]>('/platform_activity_goods/get_platform_activity_goods'),
  updatePurchaseAmount: post<{ id: Id; purchase_amount: number | string }>('/platform_activity_goods/update_purchase_amount'),
  /** The points of one day, by the name of their series. Not wrapped in an `ApiResponse`. */
  getLastChartBase: client => (query: { title: string; start: string }): Promise<Record<string, HeatIndexPoint[]>> =>
    bare(client.post('/d_chart/get_last_chart_base', query)),
  /** A chart for each requested range, by its number. Not wrapped in an `ApiResponse`. */
  getDChartBase: client => async (query: { title: string; range: number[]; start?: string; end?: string; selectKey?: string }): Promise<Record<string, Required<ChartInBounds>>> => {
    const charts = await bare(client.post<Record<string, Partial<ChartInBounds> | undefined> | undefined>('/d_chart/get_d_chart_base', query))
    return Object.fromEntries(Object.entries(charts ?? {}).flatMap(([range, chart]) => chart ? [[range, wholeChart(chart)]] : []))
  },
  selectBuyerUserExt: postEmpty<{ restrictd?: boolean } | null>('/buyer_company/select_buyer_user_ext'),
  estimateFreight: post<FreightEstimateRequest, FreightEstimate>('/goods_elasticsearch/estimate_freight'),
  getDChartBaseData: get<void, HeatCalendar>('/d_chart/get_d_chart_base_data'),

  // Operations that no page uses yet. The sample back end may lack them.
  getPageSellerGoods: page<GoodsItem>('/seller_goods/get_page_seller_goods'),
  getGoodsListBySettlementPage: page('/goods_elasticsearch/get_goods_list_by_settlement_page'),
  getGoodsListBySellerPage: page('/goods_elasticsearch/get_goods_list_by_seller_page'),
  getLaboratoryByProductId: getBy('id', '/goods_elasticsearch/get_laboratory_by_product_id'),
  selectCustomerServicePhone: post('/customer_service/select_customer_service_phone'),
  getLogisticsRouteStartaddresEndaddress: post('/goods_elasticsearch/get_logistics_route_startaddres_endaddress'),
})
