import type { AiCoalSource, AiCoalSourceForm, AssayReading, Indicator } from '@/api/records/blending'
import { isMissing, numberOf } from '@/utils/numbers'

export interface SourceField { field: Indicator | 'name'; label: string; required?: boolean }

/** The fields of a coal, for the form and for the details of a platform coal. */
export const sourceFields: SourceField[] = [
  { field: 'name', label: '煤源名称', required: true },
  { field: 'heat_value', label: '热值(kCal/kg)', required: true },
  { field: 'sulfur_content', label: '硫分(%)', required: true },
  { field: 'price', label: '单价(元)', required: true },
  { field: 'moisture_content', label: '水分(%)' },
  { field: 'ash_content', label: '灰分(%)' },
  { field: 'volatile_content', label: '挥发分(%)' },
  { field: 'fixed_carbon', label: '固定碳(%)' },
]

const indicators = sourceFields.slice(1).map(({ field }) => field as Indicator)

export const emptySource = (): AiCoalSourceForm => ({
  name: '',
  heat_value: null,
  sulfur_content: null,
  price: null,
  moisture_content: null,
  ash_content: null,
  volatile_content: null,
  fixed_carbon: null,
  recognized_image_url: '',
  recognition_raw_json: null,
})

/** Converts the indicators from the back end to strings, which the input fields need. */
export const numbersToStrings = <Source extends object>(source: Source): Source =>
  ({ ...source, ...Object.fromEntries(indicators.flatMap(field => typeof source[field as keyof Source] === 'number' ? [[field, String(source[field as keyof Source])]] : [])) })

/** The values that a saved record or a recognised assay report has for the form, without the missing ones. */
export const readValues = (found: AiCoalSource | AssayReading): Partial<AiCoalSourceForm> =>
  numbersToStrings(Object.fromEntries(Object.entries(found).filter(([field, value]) => field in emptySource() && !isMissing(value))))

export const isComplete = (form: AiCoalSourceForm): boolean =>
  form.name.trim() !== '' && !(['heat_value', 'sulfur_content', 'price'] as const).some(field => Number.isNaN(numberOf(form[field])))
