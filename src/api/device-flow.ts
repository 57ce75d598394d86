import { client } from './client'
import { defineService, get, post } from './service'
import type { Json } from './types'

export const deviceFlowApi = defineService(client, {
  getDevicePushNowData: get('/device_config/get_device_push_now_data', '加载中'),
  getDevicePushWeekData: get('/device_config/get_device_push_week_data', '加载中'),
  getDevicePushMonthData: get('/device_config/get_device_push_month_data', '加载中'),
  getDevicePushAppointData: post('/device_config/get_device_push_appoint_data', '加载中'),
  getDeviceConfigPreview: get('/device_config/get_device_config_preview', '加载中'),
  getCarFlowIndex: get('/device_config/get_car_flow_index', '加载中'),
  /** The list itself, without the usual envelope. */
  getDeviceConfigList: client => (query: Json): Promise<Json[]> => client.post('/device_config/get_device_config_list', query),
  setOperateInfo: post('/device_config/set_operate_info'),
})
