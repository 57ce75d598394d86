import type { Id } from '@/api/types'
import { companyId } from '@/composables/useUser'

/** Whether the user's company is the buyer. Sellers can open a buyer's pages too, but not act there. */
export const isOwnPurchase = ({ buyer_org_id }: { buyer_org_id: Id }): boolean =>
  String(buyer_org_id) === String(companyId())
