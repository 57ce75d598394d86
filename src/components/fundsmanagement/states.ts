import type { FundAccount, FundFlowTotals } from '@/api/records/funds'
import type { BuyerCompany } from '@/api/records/user'
import { findRegistration } from '@/utils/account-status'
import { addQuery } from '@/utils/url'

export type FundAccountState = 'Unregistered' | 'StoreIncomplete' | 'NotOpened' | 'Opened'

/** The title and the button that are shown if there is no account. */
export const notOpened: Record<Exclude<FundAccountState, 'Opened'>, { title: string; actionText: string }> = {
  Unregistered: { title: '暂未注册', actionText: '去注册' },
  StoreIncomplete: { title: '完善店铺', actionText: '去完善' },
  NotOpened: { title: '暂未开通账户', actionText: '去开通' },
}

export type FundsView = { state: keyof typeof notOpened } | { state: 'Opened'; account: FundAccount; totals?: FundFlowTotals }

/** The state, if it is known without a request: a company has to exist and have its documents before it can have an account. */
export function stateFromCompany(company: BuyerCompany | undefined): 'Unregistered' | 'StoreIncomplete' | undefined {
  if (!company)
    return 'Unregistered'
  return company.id_card_photo_a ? undefined : 'StoreIncomplete'
}

/** The page that the button of a state opens. Undefined if the company's documents have been added meanwhile. */
export function nextStepPage(state: keyof typeof notOpened, company: BuyerCompany | undefined): string | undefined {
  if (state === 'NotOpened')
    return '/subPackages/package-two/fundsmanagement/OpenWallet'
  const registration = findRegistration(state === 'Unregistered' ? undefined : company)
  return registration && addQuery(registration, { pageFrom: registration.includes('/register-') ? 'fundsmanagement-perfect' : 'fundsmanagement' })
}
