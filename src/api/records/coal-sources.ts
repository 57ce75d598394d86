import type { Id } from '../types'

/** The kind of a source, as written in records and page addresses. */
export type CoalSourceWord = '煤矿' | '煤厂' | '园区' | '集运站'

/** Where coal can be had: a mine, a coal yard, a park with many yards, or a station where coal is loaded. */
export type CoalSourceEntity = { id?: Id } & Partial<Nullable<{
  /** Parks and stations only have it in a list of all kinds. */
  type: CoalSourceWord
  name: string
  short_name: string
  show_name: string
  /** Media paths, joined by ",". */
  picture_urls: string
  picture_product_urls: string
  imagelist: readonly unknown[]
  /** Relative to the object store, or a whole address. */
  video_url: string
  address: string
  latitude: number
  longitude: number
  /** Plain text or HTML. */
  summary: string
  create_time: string

  // Mainly mines and yards

  /** A value of the dictionary "sczt". */
  produce_status: string
  /** The date since which it has had this status, "YYYY-MM-DD". */
  produce_status_time: string
  exploit_method: string
  calorific_range: string
  mining_area: string
  main_operate: string
  operate_coal_type: string
  operate_block_type: string
  coal_factory_type: string
  coal_grade: string
  /** In ten thousand tonnes, for a mine. */
  year_capacity: number | string
  hot_coal_mine: boolean
  /** Awards: smart mine, green mine, trustworthy business. */
  intelligent: boolean
  producer_grade: boolean | string
  credible: boolean
  wash_equipment: boolean
  desulfuriza_equipment: boolean
  roller_equipment: boolean
  separa_equipment: boolean
  dry_equipment: boolean
  /** The id under which its goods are listed. */
  mine_factory_id: Id
  platformSummarize: { create_time: string; summarize_content: string }

  // Parks

  /** In square kilometres. */
  park_area: number | string
  coal_plant_number: number | string
  /** In ten thousand tonnes a year. */
  throughput: number | string
  /** How business goes, in plain text. */
  summarize: string

  // Stations

  station_name: string
  affiliation_company: string
  load_mode: string
  /** In yuan per tonne. */
  loading_price: number | string
  /** What there is at the station. */
  in_station_assort: string
  /** The JSON text of a list of `StationFlowEntry`. */
  flow_direction_json: string
}>>

type Nullable<Fields> = { [Name in keyof Fields]: Fields[Name] | null }

/** Where a station's trains go, with the freight in yuan per tonne. */
export interface StationFlowEntry {
  flow_direction: string
  /** Of the local railway. */
  subway_fee: number | string
  /** Of the national railway. */
  railway_fee: number | string
}

/** A mining area, or a part of one, with the number of sources in it. */
export interface CountedArea {
  dictionary_name: string
  count: number
  nodes?: CountedArea[]
}
