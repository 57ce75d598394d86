/*
 * Reads vehicle counts, camera previews and traffic indexes of roadside devices through the shared
 * client.
 */
import { client } from './client'
import type { CarFlowIndexEntry, TrafficCamera, VehicleCountStats } from './records/cameras'
import { bare, defineService, get, loadingBar, post } from './service'
import type { Id } from './types'

/**
 * The counts are asked for by the device's `ip`, but the preview by its `id`, so the two can't be
 * swapped. The three fixed periods need no dates; `getDevicePushAppointData` requires both a start
 * and an end. All four answer the same type, so one view can show any of them.
 */
export const deviceFlowApi = defineService(client, {
  getDevicePushNowData: get<{ ip: string }, VehicleCountStats>('/device_config/get_device_push_now_data', loadingBar),
  getDevicePushWeekData: get<{ ip: string }, VehicleCountStats>('/device_config/get_device_push_week_data', loadingBar),
  getDevicePushMonthData: get<{ ip: string }, VehicleCountStats>('/device_config/get_device_push_month_data', loadingBar),
  getDevicePushAppointData: post<{ ip: string; start_time: string; end_time: string }, VehicleCountStats>('/device_config/get_device_push_appoint_data', loadingBar),
  getDeviceConfigPreview: get<{ id: Id }, string>('/device_config/get_device_config_preview', loadingBar),
  getCarFlowIndex: get<void, CarFlowIndexEntry[]>('/device_config/get_car_flow_index', loadingBar),
  /** Returns the list itself, not wrapped in an `ApiResponse`. */
  getDeviceConfigList: client => (): Promise<TrafficCamera[]> => bare(client.post('/device_config/get_device_config_list', {})),
  setOperateInfo: post<{ bus_id: Id }, null>('/device_config/set_operate_info'),
})
