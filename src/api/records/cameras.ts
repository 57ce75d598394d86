import type { Id } from '../types'
import type { ChartInBounds } from './charts'

/** A camera at a road that coal trucks take. */
export interface TrafficCamera {
  id: Id
  title: string
  /** Whole address of its picture. */
  cover?: string
  /** Missing or 0 while the camera is being upgraded. */
  status?: number | boolean
  views?: number
  /** "AI摄像头" counts the trucks. */
  device_type?: string
  /** The address of the live stream, or of a picture. */
  address?: string
  /** The device's own network address, by which its counts are asked for. */
  memo?: string
}

/** An index of today's coal transport on the roads around one place. */
export interface CarFlowIndexEntry {
  id: Id
  sort: number
  current_price: number | string
  /** The change since yesterday. */
  dod_change_value: number | string
  comment?: string
}

export interface VehicleCountStats {
  totalVehicles?: number
  /** The total of the previous period, for comparison. Not used for days that the user has chosen. */
  yesTotalVehicles?: number
  /** The end of the counted period: an hour or a date. */
  nowTime?: number | string
  chart?: ChartInBounds
}
