import { client } from './client'
import type { CarFlowIndexEntry, TrafficCamera, VehicleCountStats } from './records/cameras'
import { bare, defineService, get, post } from './service'
import type { Id } from './types'

export const deviceFlowApi = defineService(client, {
  getDevicePushNowData: get<{ ip: string }, VehicleCountStats>('/device_config/get_device_push_now_data', '加载中'),
  getDevicePushWeekData: get<{ ip: string }, VehicleCountStats>('/device_config/get_device_push_week_data', '加载中'),
  getDevicePushMonthData: get<{ ip: string }, VehicleCountStats>('/device_config/get_device_push_month_data', '加载中'),
  getDevicePushAppointData: post<{ ip: string; start_time: string; end_time: string }, VehicleCountStats>('/device_config/get_device_push_appoint_data', '加载中'),
  getDeviceConfigPreview: get<{ id: Id }, string>('/device_config/get_device_config_preview', '加载中'),
  getCarFlowIndex: get<void, CarFlowIndexEntry[]>('/device_config/get_car_flow_index', '加载中'),
  /** The list itself, without the usual envelope. */
  getDeviceConfigList: client => (): Promise<TrafficCamera[]> => bare(client.post('/device_config/get_device_config_list', {})),
  setOperateInfo: post<{ bus_id: Id }, null>('/device_config/set_operate_info'),
})
