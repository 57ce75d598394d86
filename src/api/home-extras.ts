import { client } from './client'
import type { FestiveSkin, WeatherForecastDay } from './records/home'
import { defineService, get, post } from './service'

export const homeExtrasApi = defineService(client, {
  getNewYearSkin: post<void, FestiveSkin>('/new_year_skin/get_new_year_skin'),
  getWeatherInfo: get<{ city: string; extensions: string }, { forecast: WeatherForecastDay[] }>('/gao_de_map/get_weather_info'),

  // Operations that no page uses yet. The sample back end may lack them.
  isShow: get<void>('/cms/is_show'),
})
