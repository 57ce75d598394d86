import { ref } from 'vue'
import { membershipApi } from '@/api/membership'
import { saleOrderApi } from '@/api/sale-order'
import { refreshUser } from '@/composables/useUser'
import { readStored, removeStored, toast, writeStored } from '@/platform'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The day of the last reminder that the membership ends, as `toDateString` writes it. */
    lastVipRemind: string
    /** The phone number of the user to whom `apply_exp_status` belongs. */
    apply_exp_phone: string
    /** The outcome of an application as experience officer that its user has seen. */
    apply_exp_status: string
  }
}

/**
 * The dialogs of the price page: a free membership, the end of a membership, the result of an application as experience officer.
 */
export function useMemberPopups() {
  const giftOpen = ref(false)
  const renewOpen = ref(false)
  const resultOpen = ref(false)
  const resultPassed = ref(false)

  async function askForGift() {
    const { ok, data } = await membershipApi.getBuyerVipOrderGifts()
    giftOpen.value = ok && Boolean(data)
  }

  /** Reminds the user, at most once a day, that the membership is about to end. */
  async function remindOfEnd() {
    const { ok, data } = await membershipApi.getBuyerVipOrderFinish()
    if (!ok)
      return
    if (!data)
      return removeStored('lastVipRemind')
    const today = new Date().toDateString()
    renewOpen.value = readStored('lastVipRemind') !== today
    writeStored('lastVipRemind', today)
  }

  /** Shows the result of an application, usually only once. */
  async function tellResult() {
    const { ok, data } = await membershipApi.getExperienceOfficerStatus()
    if (!ok || !data)
      return
    const phone = String(readStored('userInfo')?.phone ?? '')
    const before = readStored('apply_exp_phone')
    if (before && before !== phone)
      removeStored('apply_exp_status')
    writeStored('apply_exp_phone', phone)
    const { audit_state } = data
    if (audit_state === '关闭')
      return removeStored('apply_exp_status')
    const isResult = audit_state === '审核通过' || audit_state === '审核未通过'
    if (!isResult || readStored('apply_exp_status') === audit_state)
      return
    writeStored('apply_exp_status', audit_state)
    resultPassed.value = audit_state === '审核通过'
    resultOpen.value = true
  }

  // If a request fails, its dialog isn't shown.
  for (const ask of [tellResult, askForGift, remindOfEnd])
    void ask().catch(() => {})

  async function claimGift() {
    const { ok, msg } = await saleOrderApi.getVip()
    toast(msg || (ok ? '领取成功' : '领取失败，请重试'))
    await refreshUser()
    if (ok)
      giftOpen.value = false
    else
      await askForGift() // if it was claimed on another phone, it is no longer offered
  }

  return { giftOpen, renewOpen, resultOpen, resultPassed, claimGift }
}
