import type { Id } from '../types'

/** An article that answers a question of new buyers, or explains a grade of coal. */
export interface ProductExplain {
  id: Id
  type: '产品' | '质量体系'
  /** The question, or the kind of coal. */
  title_one: string
  /** The grade's name. */
  title_two?: string
  /** The cover picture. */
  content?: string
  /** The video. */
  audio_content?: string
  rich_text?: string
  sort_num: number
}

export interface EquityItem {
  safeguard_type: string
  /** A picture with the details. */
  case_picture: string
}

export interface CompensationCase {
  id: Id
  case_picture: string
  labels: '服务类' | '煤质类'
  create_time: string
}

export interface PlatformContract {
  id: Id
  contract_name: string
  /** Its extension tells the type of the file. */
  contract_url: string
  down_count?: number | string
  contract_sort: number
}
