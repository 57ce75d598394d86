import { reactive } from 'vue'
import { userId } from '@/composables/useUser'
import { readStored, whenEvent, whenShown, writeStored } from '@/platform'
import { promptTimeSlot } from './prompt-time-slot'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The morning or afternoon in which the user was last told about new prices, as `promptTimeSlot` writes it. */
    priceUpdateTipDate: string
  }
}

/** Tells users when the prices that they follow have changed, at most once each morning and each afternoon. */
export function usePricePrompt() {
  const prompt = reactive({ shown: false, message: '', defaultType: '块煤' })
  let checking = false

  function trigger() {
    // An upgrade comes first: if the start-up has found one, this dialog isn't shown.
    if (!readStored('startupVersionCheckDone') || readStored('startupUpgradePrompted'))
      return
    const slot = promptTimeSlot(new Date())
    if (slot && slot !== readStored('priceUpdateTipDate'))
      void checkFollowPriceUpdate()
  }

  async function checkFollowPriceUpdate() {
    const buyerId = userId()
    const slot = promptTimeSlot(new Date())
    if (checking || !buyerId || !slot)
      return
    checking = true
    try {
      const { quotationApi } = await import('@/api/quotation')
      const { ok, msg, data } = await quotationApi.getQuotePromptMessage({ buyerId })
      if (ok) {
        Object.assign(prompt, { shown: true, message: msg, defaultType: data?.defaultType || '块煤' })
        writeStored('priceUpdateTipDate', slot)
      }
    }
    catch (error) {
      console.warn('checkFollowPriceUpdate error', error)
    }
    finally {
      checking = false
    }
  }

  whenEvent('startupVersionCheckComplete', trigger)
  whenShown(trigger)
  return prompt
}
