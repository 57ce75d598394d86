import type { Id } from '../types'

/** The quality and price of a coal, a demand or a blend: heat in kcal/kg, the price in yuan per ton, all others in percent. */
export type Indicator = 'heat_value' | 'sulfur_content' | 'price' | OptionalIndicator
export type OptionalIndicator = 'moisture_content' | 'ash_content' | 'volatile_content' | 'fixed_carbon'

/** A number from the back end, or the text in a form. */
export type IndicatorValue = number | string | null

export type Indicators = Record<'heat_value' | 'sulfur_content' | 'price', IndicatorValue> & Partial<Record<OptionalIndicator, IndicatorValue>>

/** A coal that a user has noted down. */
export interface AiCoalSource extends Indicators {
  id: Id
  name: string
  /** A full address; empty without a picture of the assay. */
  recognized_image_url?: string
  /** What the back end read in the picture. */
  recognition_raw_json?: string | null
  create_time?: string
  update_time?: string
}

export type AiCoalSourceForm = Omit<AiCoalSource, 'id' | 'create_time' | 'update_time'>

/** The values recognised in the picture of an assay report, as far as they can be read. */
export type AssayReading = { [Field in keyof AiCoalSourceForm]?: AiCoalSourceForm[Field] | null }

export type SourceKind = 'input' | 'platform'

/** A coal as it is passed from one blending page to the next. */
export interface BlendingCoalSource extends Partial<Indicators> {
  id: Id
  name: string
  /** "input" for a coal that the user has entered, "platform" for goods of the mall. */
  inputType?: SourceKind | ''
  /** The kind, "-" and the id. */
  uniqueKey?: string
  isChecked?: boolean
  update_time?: string
  create_time?: string
  updateTime?: string
  /** The share that the user has entered, in percent. */
  ratio?: string
}

/** As typed; empty where nothing is demanded. */
export type BlendingDemand = Record<Indicator | 'totalDemand', string>

export type BlendType = 'demand' | 'have'

/** What is kept of a finished blend. The snapshots are JSON texts. */
export interface BlendingRecordForm {
  blend_type: BlendType
  title: string
  demand_snapshot?: string
  coal_sources_snapshot: string
  result_snapshot: string
  source_ratio_snapshot: string
  calorific_value: number | string | null
  sulfur_content: number | string | null
  price: number | string | null
  coal_source_count: number
}

export interface StoredBlendingRecord extends BlendingRecordForm {
  id: Id
  /** 1 for a favourite. */
  is_favorite: number
  create_time: string
  update_time: string
}

/** Asks for the cheapest blend of some coals that meets a demand. */
export interface LinearConstraintRequest {
  requirements: Partial<Record<'heat_value' | 'sulfur_content' | 'contract_price' | 'demand_quantity' | OptionalIndicator | 'max_sulfur_content', number | null>> & {
    /** How far the blend may lie above or below the demanded heat. */
    heat_value_tolerance: number
  }
  coal_sources: (Omit<Partial<BlendingCoalSource>, 'name'> & { name: string; inventory?: number | null })[]
}

export interface LinearConstraintResult {
  /** Without a `price`, no blend was found. */
  resultData?: {
    price?: number
    calorificValue?: number
    st_ar?: number
    fcad?: number
    aar?: number
    vart?: number
    mt?: number
    title?: string
    msg?: string
    /** A blend was found that costs no more than the contract price. */
    has_result?: boolean
    /** The demand said how much sulfur is still acceptable. */
    has_tolerance?: boolean
    unit_price_over_contract?: boolean
  }
  coalType?: {
    coalName: string
    /** As sent in the request. Distinguishes coals of the same name. */
    uniqueKey?: string
    /** With its sign: "61.25%". */
    percentage: string
    /** Tons, where the demand says how many are wanted. */
    weight?: number
  }[]
}

/** The requirements for a blend. `usage` is the weight in tons, `crc` the type of coke residue (焦渣特征). */
export type ResultQuota = Record<'coal' | 'sulfur' | 'usage' | 'aar' | 'mt' | 'vart' | 'fcad' | 'crc', string>

/** A coal in a `QuotaBlendingRequest`: its values, as typed, by name. */
export type SourceQuota = { coalName: string } & Record<string, string>

export interface QuotaBlendingRequest {
  resultQuota: ResultQuota
  sourceQuota: SourceQuota[]
}

export interface QuotaBlendingResult {
  coalType: {
    coal: Id
    coalName: string
    /** The share in the blend, from 0 to 1. */
    proportion: number
    weight: number
  }[]
  resultData: Record<'calorificValue' | 'price' | 'mt' | 'st_ar' | 'aar' | 'vart' | 'fcad' | 'crc', number | string> & {
    /** The price includes the freight. */
    have_freight: boolean
    coal_funds: number
    freight_funds: number
  }
}
