import type { Id } from '../types'

/** A node in a tree of places, for instance a province with its cities. */
export interface PlaceNode {
  label: string
  value?: string
  children?: PlaceNode[]
  /** False if no route connects this place with the one chosen at the other end. */
  show?: boolean
  /** Its position in the list, from 1. */
  index?: number
}

export type PlaceEnd = '出发地' | '目的地'

/** Asks for the places at one end of a route, and which of them a route connects with the choice at the other end. */
export interface FreightPlaceQuery {
  type: PlaceEnd
  route_type: '0' | '1'
  province?: string
  /** Null for all cities. */
  city?: string | null
  district?: string | null
  /** Words to search for. */
  key?: string
}

/** Average rates of the routes that leave the platform's own park. */
export interface FreightTrendData {
  latestPriceTren?: LatestFreightRate[]
  /** By destination. */
  thisYearPriceTrenMap?: Record<string, (FreightTrendPoint | null)[]> | null
  lastYearPriceTrenMap?: Record<string, (FreightTrendPoint | null)[]> | null
}

export interface LatestFreightRate {
  id: Id
  destination: string
  /** Yuan per ton; missing or 0 if there is no rate. */
  avg_fare?: number | null
  /**
   * The changes of the rate, with their sign. Which of the two is the change over one year depends on the operation: see the
   * pages that show them.
   */
  avg_fare_t_r?: number | null
  avg_fare_y_r?: number | null
  /** "YYYY-MM-DD". */
  create_dt?: string
}

export interface FreightTrendPoint {
  /** "YYYY-MM-DD". */
  create_dt: string
  create_year: number | string
  avg_fare?: number | string | null
}

/** Prices in yuan per standard ton, each with 9% and with 13% tax. */
export interface TrainFreightRoute {
  id: Id
  start_railways_bureau: string
  start_station: string
  end_railways_bureau: string
  end_station: string
  /** In an open wagon. */
  freight_rate_open9?: number | null
  freight_rate_open13?: number | null
  /** In a 35-ton container. */
  freight_rate_close9?: number | null
  freight_rate_close13?: number | null
}
