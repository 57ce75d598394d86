/*
 * Holds the rules for weighing a truck when it is loaded and unloaded. A form starts from
 * `emptyLoading` or `emptyUnloading`, and `loadingNote` or `unloadingNote` turns it into the
 * payload. `findLoadingProblem` has to be called separately, since the notes don't validate
 * anything.
 */
import type { BulkWaybill, LoadingNote, UnloadingNote } from '@/api/records/bulk-trade'
import type { Id } from '@/api/types'
import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'
import { preciseDecimal } from '@/utils/money'
import { parseDateValue } from '@/utils/time'

/** The empty form for loading a truck. */
export const emptyLoading = () => ({
  goods_deliver_pound_image_uri: [] as string[],
  vehicle_plate_num: '',
  driver_name: '',
  driver_phone: '',
  goods_deliver_time: '',
  goods_deliver_gross: '',
  goods_deliver_tare: '',
  goods_deliver_amount: '',
})

/**
 * A function, so that each form gets its own object and photo array instead of sharing one.
 */
export const emptyUnloading = () => ({
  goods_receive_pound_image_uri: [] as string[],
  goods_receive_time: '',
  goods_receive_gross: '',
  goods_receive_tare: '',
  goods_receive_amount: '',
})

const platePattern = /^[京津沪渝冀豫云辽黑湘皖鲁新苏浙赣鄂桂甘晋蒙陕吉闽贵粤青藏川宁琼使领][A-HJ-NP-Z](?:\d{5}[A-HJK]|[A-HJK][A-HJ-NP-Z0-9]\d{4}|[A-HJ-NP-Z0-9]{4}[A-HJ-NP-Z0-9挂学警港澳])$/
const phonePattern = /^1\d{10}$/

/**
 * The order matters: an empty plate fails the pattern too, so the check for it has to come first.
 * The phone number may stay empty, but if present it must be 1 and ten more digits.
 */
export const findLoadingProblem = ({ vehicle_plate_num, driver_phone, goods_deliver_amount }: ReturnType<typeof emptyLoading>): Problem | undefined => firstProblem([
  [!vehicle_plate_num, '请填写车牌号', '车牌号'],
  [!platePattern.test(vehicle_plate_num), '车牌号格式不正确', '车牌号'],
  [driver_phone && !phonePattern.test(driver_phone), '司机电话格式不正确', '司机电话'],
  [!goods_deliver_amount, '请填写净重', '净重'],
])

/** Leaves out empty fields. */
const filled = <Form extends object>(form: Form) => Object.fromEntries(Object.entries(form).filter(([, value]) => value !== '')) as Form

/**
 * Milliseconds since the epoch, or undefined if the text gives no date.
 */
const momentOf = (text: string) => parseDateValue(text)?.getTime()

/**
 * Photo and time are taken out before `filled` runs. The joined photos are therefore sent even
 * when empty, and an empty time adds no field, because spreading an empty text adds nothing.
 */
export const loadingNote = ({ goods_deliver_time, goods_deliver_pound_image_uri, ...form }: ReturnType<typeof emptyLoading>, plan_id: Id, price_type: BulkWaybill['price_type']): LoadingNote => ({
  ...filled(form),
  goods_deliver_pound_image_uri: goods_deliver_pound_image_uri.join(','),
  ...goods_deliver_time && { goods_deliver_time: momentOf(goods_deliver_time) },
  plan_id,
  price_type,
})

/**
 * Built like `loadingNote`, but it refers to an existing load by `id` instead of to a plan.
 */
export const unloadingNote = ({ goods_receive_time, goods_receive_pound_image_uri, ...form }: ReturnType<typeof emptyUnloading>, id: Id, price_type: BulkWaybill['price_type']): UnloadingNote => ({
  ...filled(form),
  goods_receive_pound_image_uri: goods_receive_pound_image_uri.join(','),
  ...goods_receive_time && { goods_receive_time: momentOf(goods_receive_time) },
  id,
  price_type,
})

/**
 * A missing amount counts as 0. The result is negative if more was sent than planned: 30 − 33.5
 * gives "-3.5".
 */
export const remainingTons = ({ plan_amount, send_amount }: { plan_amount?: number; send_amount?: number }): string =>
  preciseDecimal(plan_amount || 0).minus(send_amount || 0).toFixed()
