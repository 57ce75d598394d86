import { ref } from 'vue'
import { membershipApi } from '@/api/membership'
import { saleOrderApi } from '@/api/sale-order'
import { refreshUser } from '@/composables/useUser'
import { readStored, removeStored, toast, writeStored } from '@/platform'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The day of the last reminder that the membership ends, as `toDateString` writes it. */
    lastVipRemind: string
    /** Whose application the next key tells of. */
    apply_exp_phone: string
    /** The outcome of an application as experience officer that its user has seen. */
    apply_exp_status: string
  }
}

/** What a member, or somebody about to be one, has to know when looking at prices. */
export function useMemberPopups() {
  const giftOpen = ref(false)
  const renewOpen = ref(false)
  const resultOpen = ref(false)
  const resultPassed = ref(false)

  async function askForGift() {
    const { ok, data } = await membershipApi.getBuyerVipOrderGifts()
    giftOpen.value = ok && Boolean(data)
  }

  /** Once a day while the membership comes to its end. */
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

  /** Each outcome once, for each user of the phone. */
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

  // A question without an answer shows nothing.
  for (const ask of [tellResult, askForGift, remindOfEnd])
    void ask().catch(() => {})

  async function claimGift() {
    const { ok, msg } = await saleOrderApi.getVip()
    toast(msg || (ok ? '领取成功' : '领取失败，请重试'))
    await refreshUser()
    if (ok)
      giftOpen.value = false
    else
      await askForGift() // none waits any more where it was claimed on another phone
  }

  return { giftOpen, renewOpen, resultOpen, resultPassed, claimGift }
}
