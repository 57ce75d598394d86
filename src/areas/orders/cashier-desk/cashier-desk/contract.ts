import type { VipPlanCode } from '@/api/records/membership'
import type { WechatPayParams } from '@/api/records/payments'

/** The fields that WeChat needs for a payment with a contract. The back end's own fields are left out. */
const fields = ['appid', 'partnerid', 'prepayid', 'package', 'noncestr', 'timestamp', 'sign'] as const

/**
 * A plan with automatic renewal is paid together with a contract. Returns the parameters for WeChat, or undefined for an
 * ordinary payment. Throws if the contract is missing or invalid: nobody should pay for a contract that isn't signed.
 */
export function checkContractPayParams(data: Partial<WechatPayParams>, planCode?: VipPlanCode): WechatPayParams | undefined {
  const method = data.membership_payment_method
  if (!method) {
    if (planCode === 'CONTINUOUS_YEAR')
      throw new Error('签约支付信息不完整，请返回会员页刷新后重试')
    return undefined
  }
  if (method !== 'WECHAT_ENTRUSTED_APP')
    throw new Error('签约支付通道不匹配，请返回重试')
  if (fields.some(field => typeof data[field] !== 'string' || !data[field]))
    throw new Error('签约支付信息不完整，请重试')
  const order = Object.fromEntries(fields.map(field => [field, data[field]])) as unknown as WechatPayParams
  const isValid = /^\d+$/.test(order.timestamp) && order.noncestr.length <= 32 && /^[\da-f]{32}$/i.test(order.sign) && order.package === 'Sign=WXPay'
  if (!isValid)
    throw new Error('签约支付参数格式错误，请重试')
  return order
}
