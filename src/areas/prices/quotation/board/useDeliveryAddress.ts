import { computed, reactive, ref } from 'vue'
import { quotationApi } from '@/api/quotation'
import type { BrowsedAddress } from '@/api/records/addresses'
import { RequestError } from '@/api/request-transport'
import { companyId } from '@/composables/useUser'
import { whenEvent, whenNetworkChanges, whenOutdated, whenShown } from '@/platform'
import { navigateWithQuery } from '@/utils/navigation'
import { currentPlace } from '@/utils/places'
import { regionOf } from '@/utils/places/full-address'

declare module '@/platform/events' {
  interface AppEvents {
    /** The answer of the pages on which a price board lets its user choose where the coal goes. */
    getbaiduaddress: BrowsedAddress
  }
}

const nowhere: BrowsedAddress = { address: '请选择地址', province: '', city: '', district: '' }

const pickPage = '/subPackages/freight-network/map-point-selection/index'
const choosePage = '/pages/quotation/choose-address'

/** Only an answer says that there is none: freight counted to the next best place would pass for the one to the buyer's. */
function requireAnswer(error: unknown): undefined {
  if (!(error instanceof RequestError) || !error.status || error.status >= 500)
    throw error
}

/** The company's default address, or the one looked at last. */
export async function knownDeliveryAddress(): Promise<BrowsedAddress | undefined> {
  const company = companyId() ?? 'xx'
  const own = await quotationApi.getdefaultAddress({ buyer_org_id: company, default_address: true }).catch(requireAnswer)
  return own?.data?.[0] ?? (await quotationApi.getHistoricalAddress().catch(requireAnswer))?.data ?? undefined
}

/** Where the coal would go: the company's default address, the one looked at last, or where the user is. `changed` counts freight anew. */
export function useDeliveryAddress(changed: () => unknown) {
  const place = reactive({ ...nowhere })
  const isKnown = ref(false)
  /** Nobody knows it: the board asks for it. */
  const isMissing = ref(false)
  const endAdress = computed(() => isKnown.value ? place.province + place.city + place.district : '')
  /** For the price pages, which count freight to the same place. */
  const counted = computed(() => endAdress.value ? { ...place } : undefined)

  function take({ address, province, city, district }: BrowsedAddress) {
    Object.assign(place, { address, province: province ?? '', city: city ?? '', district: district ?? '' })
    isKnown.value = true
    isMissing.value = false
    changed()
  }

  async function find(): Promise<BrowsedAddress | undefined> {
    const known = await knownDeliveryAddress()
    if (known)
      return known
    const here = await currentPlace()
    if (!here)
      return undefined
    const { province, city, district } = here.addressComponent
    // Too little to count freight by, but nobody has to be asked.
    if (!city || !district)
      return nowhere
    return { address: here.pois?.[0]?.name || regionOf(here.addressComponent), province, city, district }
  }

  let isChosen = false
  let isUnanswered = false
  let searches = 0

  async function start() {
    const own = ++searches
    isUnanswered = false
    const found = await find().catch((error) => {
      isUnanswered ||= own === searches
      throw error
    })
    if (isChosen || own !== searches)
      return
    if (found && found !== nowhere)
      return take(found)
    // The place of another company leads nowhere any more.
    const wasCounted = Boolean(endAdress.value)
    Object.assign(place, nowhere)
    isKnown.value = found === nowhere
    isMissing.value = !found
    if (wasCounted)
      changed()
  }
  void start()
  whenOutdated(isOther => (isOther || isUnanswered) && !isChosen && void start())
  whenNetworkChanges(connected => connected && isUnanswered && !isChosen && void start())

  // Several boards can be open, one above the other; the answer is for the one that asked.
  let asks = false
  whenShown(() => asks = false)

  function ask(page: string) {
    asks = true
    void navigateWithQuery(page, { eventName: 'getbaiduaddress' })
  }

  whenEvent('getbaiduaddress', (chosen) => {
    if (!asks)
      return
    isChosen = true
    take(chosen)
    const { province, city, district, address } = chosen
    void quotationApi.addHistoricalAddress({ province_code: province, city, district, address }).catch(() => {})
  })

  return { place, isKnown, isMissing, endAdress, counted, choose: () => ask(choosePage), pickOnMap: () => ask(pickPage) }
}
