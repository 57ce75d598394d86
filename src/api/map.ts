/*
 * Binds place search, reverse geocoding and the tree of freight places to the shared client. The
 * lookups are GET requests, while the freight tree is asked for with a POST that carries its
 * query.
 */
import { client } from './client'
import type { FreightPlaceQuery, PlaceNode } from './records/freight'
import type { PlaceSearchQuery, PlaceSearchResult, ReverseGeocodeQuery, ReverseGeocodeResult } from './records/places'
import { defineService, get, page, post } from './service'

/**
 * `getGlobalInverseGeocodingGaode` and `getGlobalInverseGeocoding` differ by more than a suffix:
 * the first goes to `/gao_de_map`, the second to `/baiDuMap` and without types for its query and
 * result.
 */
export const mapApi = defineService(client, {
  getGaodemap: get<PlaceSearchQuery, PlaceSearchResult>('/gao_de_map/get_gaodemap'),
  getGlobalInverseGeocodingGaode: get<ReverseGeocodeQuery, ReverseGeocodeResult>('/gao_de_map/get_global_inverse_geocoding'),
  selectFreightRateThreeLevelStructure: post<FreightPlaceQuery, PlaceNode[]>('/quote_route/select_freight_rate_three_level_structure'),

  // Operations that no page uses yet. The sample back end may lack them.
  getBaidumap: get('/baiDuMap/get_baidumap'),
  getGlobalInverseGeocoding: get('/baiDuMap/get_global_inverse_geocoding'),
  getMineFactoryLikeAddressPage: page('/platform_coal_mine/get_mine_factory_like_address_page'),
  selectMapLocationData: post<void>('/geographical/select_map_location_data'),
})
