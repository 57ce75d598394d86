import { deliveryAddressApi } from '@/api/delivery-address'
import type { DeliveryAddress } from '@/api/records/addresses'
import { openPage, whenEvent, whenOutdated, whenShown } from '@/platform'
import type { OrderSelection } from '@/utils/buying'
import { withRegion } from '@/utils/buying'

declare module '@/platform/events' {
  interface AppEvents {
    /** The delivery address chosen for the order page. */
    addOrder: DeliveryAddress
  }
}

/** Lets the buyer choose another delivery address before ordering. */
export function useReceiver(order: Pick<OrderSelection, 'address'>) {
  /** Whether this page opened the address book. Another order page may be open below it, and must not take the address. */
  let isAsking = false
  whenShown(() => isAsking = false)
  whenEvent('addOrder', (address) => {
    if (isAsking)
      order.address = withRegion(address)
  })

  // The buyer may correct or delete the address and come back without choosing another.
  whenOutdated(async () => {
    const id = order.address?.id
    const answer = id && await deliveryAddressApi.getBuyInfoAddress(id).catch(() => undefined)
    if (answer && order.address?.id === id)
      order.address = answer.ok && answer.data ? withRegion(answer.data) : undefined
  })

  return {
    async choose() {
      isAsking = true
      await openPage('/subPackages/mine-package/shipping-address/shipping-address?choose=addOrder')
    },
  }
}
