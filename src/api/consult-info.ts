/*
 * Supplies the news pages and the charts of industry data through the shared client. The five-year
 * requests wrap their series in an object under fixed upper-case keys, so a chart must pick its
 * series by key, while the news lists come in pages.
 */
import { client } from './client'
import type { FiveYearData, IndustryMetricView } from './records/industry'
import type { CciCalendar, ConsultDayGroup, ConsultInfo } from './records/news'
import type { Storefront } from './records/storefronts'
import { defineService, get, page, post } from './service'

/**
 * The coastal and inland request answers two series at once, `COASTAL_CONSUMPTION` and
 * `LANDLOCKED_CONSUMPTION`. `northernPorts` takes a string or the number 0, but no other number.
 * Where the body is typed as `object`, the compiler checks no field names, so a misspelt field
 * only shows at run time. `getOneBaseDictionary` has a typed counterpart at the same address in
 * `dictionaryApi`.
 */
export const consultInfoApi = defineService(client, {
  getElectricityGeneratingStationFiveYear: get<void, { ELECTRICITY_GENERATING: FiveYearData }>('/five_data/get_electricity_generating_station_five_year'),
  getNorthernPortsFiveYears: get<{ northernPorts: string | 0 }, { NORTHERN_PORTS: FiveYearData }>('/five_data/get_northern_ports_five_years'),
  getElectricityStationCoastalInlandAreasFiveYear: get<void, Record<'COASTAL_CONSUMPTION' | 'LANDLOCKED_CONSUMPTION', FiveYearData>>('/five_data/get_electricity_station_coastal_inland_areas_five_year'),
  getIndustryMetricCharts: post<object, IndustryMetricView[]>('/industry_data/get_metric_charts'),
  getConsultInfoHome: page<ConsultInfo>('/consult_info/get_consult_info_home'),
  getConsultInfoGroupByDay: page<ConsultDayGroup>('/consult_info/get_consult_info_group_by_day'),
  getStorefrontList: post<object, Storefront[]>('/customer_service/get_storefront_list'),
  getQuotePortPageCcTwoYearTime: get<void, CciCalendar>('/quoted_price_trend/get_quote_port_page_cc_two_year_time'),

  // Operations that no page uses yet. The sample back end may lack them.
  getConsultInfoList: post('/consult_info/get_consult_info_list'),
  getShow: get<void>('/shwgj/get_show'),
  updateConsultReadNum: get('/consult_info/update_consult_read_num'),
  getConsultInfo: get('/consult_info/get_consult_info'),
  getBannerList: post('/consult_info/get_banner_list'),
  addGiveALikeConsultInfo: post('/give_a_like/add_give_a_like_consult_info'),
  cancelGiveALikeConsultInfo: post('/give_a_like/cancel_give_a_like_consult_info'),
  getOneBaseDictionary: post('/baseDictionary/get_one_baseDictionary'),
  getSteamCoalFiveYears: get('/five_data/get_steam_coal_five_years'),
  getQuotePortCcFiveYears: get('/five_data/get_quote_port_cc_five_years'),
  getQuotePortCcAndNorthernPortsInventory: get('/five_data/get_quote_port_cc_and_northern_ports_inventory'),
  getQuotePortLastDataCc: get<void>('/quoted_price_trend/get_quote_port_last_data_cc'),
})
