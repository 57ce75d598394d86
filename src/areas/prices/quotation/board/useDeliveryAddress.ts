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
    /** The delivery address that the user has chosen for a price board. */
    getbaiduaddress: BrowsedAddress
  }
}

const nowhere: BrowsedAddress = { address: '请选择地址', province: '', city: '', district: '' }

const pickPage = '/subPackages/freight-network/map-point-selection/index'
const choosePage = '/pages/quotation/choose-address'

/**
 * A 4xx response means that there is no address. Any other error is thrown again: otherwise the search would go on, and the
 * freight to some other place would be mistaken for the freight to the buyer.
 */
function requireAnswer(error: unknown): undefined {
  if (!(error instanceof RequestError) || !error.status || error.status >= 500)
    throw error
}

/** The company's default address, or the one chosen last. */
export async function knownDeliveryAddress(): Promise<BrowsedAddress | undefined> {
  const company = companyId() ?? 'xx'
  const own = await quotationApi.getdefaultAddress({ buyer_org_id: company, default_address: true }).catch(requireAnswer)
  return own?.data?.[0] ?? (await quotationApi.getHistoricalAddress().catch(requireAnswer))?.data ?? undefined
}

/**
 * The delivery address: at first the company's default one, the one chosen last, or the user's position. `changed` updates
 * the freight.
 */
export function useDeliveryAddress(changed: () => unknown) {
  const place = reactive({ ...nowhere })
  const isKnown = ref(false)
  /** No address was found, so the board asks for one. */
  const isMissing = ref(false)
  const endAdress = computed(() => isKnown.value ? place.province + place.city + place.district : '')
  /** For pages that calculate the freight to the same address. */
  const knownPlace = computed(() => endAdress.value ? { ...place } : undefined)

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
    // Not precise enough to calculate freight, but the user isn't asked for an address.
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
    // Removes the address of the previous company.
    const wasCounted = Boolean(endAdress.value)
    Object.assign(place, nowhere)
    isKnown.value = found === nowhere
    isMissing.value = !found
    if (wasCounted)
      changed()
  }
  void start()
  whenOutdated(({ accountChanged }) => (accountChanged || isUnanswered) && !isChosen && void start())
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

  return { place, isKnown, isMissing, endAdress, knownPlace, choose: () => ask(choosePage), pickOnMap: () => ask(pickPage) }
}
