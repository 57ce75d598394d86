import type { Id } from '../types'

export interface Banner {
  id: Id
  name: string
  /** A media path. */
  banner_img_url: string
  /** Used if there is no picture. */
  video_url?: string
  /** The banner's link. */
  net_path?: string
}

export interface FestiveSkin {
  is_new_year: boolean
  /** The launcher icon of the season. */
  change_icon?: string | number
}

export interface WeatherForecastDay {
  date: string
  /** 1 is Monday. */
  week: number | string
  dayweather: string
  daytemp: number | string
  nighttemp: number | string
  /** Media paths of the small and the large icon. */
  dayweatherUrl: string
  dayweatherUrlBig: string
  /** A CSS value. */
  backgroundImage: string
}

/** The labels with which users can describe the coal they need. */
export interface UserLabelConfig {
  id?: Id
  buyerUserLabelList?: UserLabelGroup[]
}

export interface UserLabelGroup {
  label: string
  /** The labels, joined by "#". */
  content: string
  sort: number
}
