/*
 * Pairs the labels and icons of the seller's menu with openers that `linkTo` makes from page
 * paths. The list is read-only, and its order is the order in which code that walks through it
 * meets the entries.
 */
import type { Entry } from '../my-page/entries'
import { linkTo } from '../my-page/entries'
import IconContracts from '~icons/ph/handshake-duotone'
import IconFunds from '~icons/ph/wallet-duotone'
import IconPlans from '~icons/ph/calendar-check-duotone'
import IconQuotes from '~icons/ph/chart-line-up-duotone'
import IconSettlements from '~icons/ph/receipt-duotone'
import IconWaybills from '~icons/ph/truck-duotone'

/**
 * This opener and the next two are exported on their own and also used in the list below, so a
 * changed path takes effect in both places.
 */
export const openContracts = linkTo('/subPackages/package-four/contract-management/contract-management')
export const openPlans = linkTo('/subPackages/package-four/delivery-plan/list')
export const openFunds = linkTo('/subPackages/package-two/fundsmanagement/index')

export const sellerEntries: readonly Entry[] = [
  { text: '合同管理', icon: IconContracts, open: openContracts },
  { text: '发货管理', icon: IconPlans, open: openPlans },
  { text: '运单管理', icon: IconWaybills, open: linkTo('/subPackages/package-four/waybill-management/waybill-management') },
  { text: '结算管理', icon: IconSettlements, open: linkTo('/subPackages/package-four/settlement-management/settlement-management-seller') },
  { text: '报价', icon: IconQuotes, open: linkTo('/subPackages/package-four/quote/index') },
  { text: '资金', icon: IconFunds, open: openFunds },
]
