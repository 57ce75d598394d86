import type { FundAccount } from '@/api/records/membership'
import { answer, get, refuse } from '../../portal'
import { collection } from '../../records'
import { companies } from '../people/companies'
import { suppliers } from '../coal/suppliers'

/** Money that the bank holds for a company or, as a seller, for a merchant; the id is theirs. */
export const fundAccounts = collection<FundAccount & { id: number }>('fund accounts', () => [
  { id: 2003, sub_acct_name: companies.get(2003)!.company_name, balance_amount: 286_500, freeze_amount: 36_000, residue_amount: 250_500 },
  { id: 5001, sub_acct_name: suppliers.get(5001)!.supplier_name, balance_amount: 1_204_380.5, freeze_amount: 0, residue_amount: 1_204_380.5 },
])

const accountOf = (holder: number | undefined) => {
  const account = fundAccounts.get(holder)
  return account ? answer(account) : refuse('还没有开通资金账户')
}

get('/fund_account/get_fund_account', ({ company }) => accountOf(company?.id))
get('/fund_account/get_supplier_fund_account', ({ user }) => accountOf(user.supplier_id))
