import { client } from './client'
import { defineService, get, post } from './service'

export const homeExtrasApi = defineService(client, {
  getNewYearSkin: post<void>('/new_year_skin/get_new_year_skin'),
  isShow: get<void>('/cms/is_show'),
  getWeatherInfo: get('/gao_de_map/get_weather_info'),
})
