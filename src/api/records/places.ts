/** The map service's answer about a point. Points are written as "longitude,latitude". */
export interface ReverseGeocodeResult {
  /** 1: found. */
  status: number | string
  /** 天津市 has no city of its own, 东莞市 no districts: an empty list stands there. */
  regeocode: Omit<KnownPlace, 'addressComponent'> & { addressComponent: Omit<AddressComponent, 'city' | 'district'> & Record<'city' | 'district', string | never[]> }
}

export interface KnownPlace {
  formatted_address: string
  addressComponent: AddressComponent
  pois?: NearbyPlace[]
  aois?: NearbyPlace[]
  roadinters?: { location: string }[]
}

export interface AddressComponent {
  province: string
  city: string
  district: string
  township?: string
  citycode?: string
  adcode?: string
}

export interface NearbyPlace {
  name: string
  address?: string
  location: string
}

export interface ReverseGeocodeQuery {
  location: string
  output?: 'JSON' | 'json'
  /** In metres. */
  radius?: number
  extensions?: 'all'
  coordtype?: string
  ret_coordtype?: string
  extensions_poi?: string | number
  extensions_road?: string | boolean
  extensions_town?: string | boolean
}

export interface PlaceSearchQuery {
  query: string
  region: string
  /** Near this point; empty texts for anywhere. */
  location: { longitude: number | string; latitude: number | string }
}

export interface PlaceSearchResult {
  /** 1: done. */
  status: number | string
  tips?: PlaceTip[]
  pois?: PlaceTip[]
}

export interface PlaceTip {
  name: string
  address?: string
  district?: string
  city?: string
  pname?: string
  cityname?: string
  adname?: string
  /** Some tips have none. */
  location?: string
}
