import { toHalfWidth } from '@/blocks/forms/filtered-input/typed-text'
import type { DetailBill } from '@/api/records/orders'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { splitList } from '@/utils/text'

/** A claim about a load: the compensation, the reason and the result. */
export interface AfterSalesForm {
  /** In yuan. */
  amount: string
  reason: string
  result: string
}

export function readAfterSales({ after_sales, afterSales }: DetailBill) {
  const record = after_sales ? afterSales?.[0] : undefined
  const form: AfterSalesForm = {
    amount: String(record?.loss_sum ?? ''),
    reason: record?.after_sales_reason ?? '',
    result: record?.handle_results ?? '',
  }
  return { form, pictures: splitList(record?.picture_url), videos: splitList(record?.video_url) }
}

/** Limits what is typed or pasted to four digits before the decimal point and two after it. */
export function cleanAmount(text: string): string {
  const digits = toHalfWidth(text).replace(/[^\d.]|\.(?=.*\.)/g, '')
  const amount = /^\d{0,4}(?:\.\d{0,2})?/.exec(digits)![0].replace(/^0+/, '')
  return amount.startsWith('.') ? `0${amount}` : amount
}

export const findMissing = ({ amount, reason }: AfterSalesForm): Problem | undefined => firstProblem([
  [!amount, '请输入赔款金额', '赔款金额'],
  [!reason.trim(), '请输入售后原因', '售后原因'],
])
