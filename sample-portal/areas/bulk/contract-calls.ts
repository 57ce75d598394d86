/*
 * Answers the calls on contracts of bulk trade, from a buyer's first request to signing,
 * cancelling and completing. A request is checked step by step, turned into a record by
 * createContract and stored in contracts. Later steps run through contractWorkflow, whose work
 * functions check or change the record and return a text when the step must not happen. Readers
 * get contracts through shownContract, limited by isOwn to those the caller may see.
 */
import { priceTypeOf } from '@/utils/bulk/lists'
import { answer, get, pageOf, post, refuse } from '../../portal'
import { newId } from '../../records'
import { suppliers } from '../coal/suppliers'
import { companiesOf, findCompanyProblem, whyHidden } from '../accounts/companies'
import { users } from '../accounts/users'
import { contracts, createContract, shownContract } from './contracts'
import { amountIn, countsBy, isOwn, madeBy, workflow } from './workflow'
import { plans } from './plans'
import { contractSteps } from './steps'

export const contractWorkflow = workflow({
  noun: '合同',
  records: contracts,
  steps: contractSteps,
  work: {
    // Goods and tons missing from the request are taken from the contract, whereas a missing
    // contract_file becomes empty. Both checks stand before Object.assign, so a refused signing
    // leaves the contract unchanged. An empty remark keeps the one already stored.
    签约(contract, { goods_type = contract.goods_type, purchase_amount = contract.purchase_amount, contract_remark, contract_file = '' }) {
      const tons = amountIn(purchase_amount)
      if (!goods_type)
        return '请选择商品类型'
      if (!tons)
        return '请填写采购数量'
      Object.assign(contract, { goods_type, purchase_amount: tons, contract_file, contract_remark: contract_remark || contract.contract_remark })
    },
    完成: contract => plans.find(plan => plan.contract_id === contract.id && !['已完成', '已取消'].includes(plan.state))
      ? '合同下还有未结束的发货计划，暂时不能完成'
      : undefined,
  },
})

const { call } = contractWorkflow

/** Whether the merchant's companies trade with this price type. Merchants only see such contracts, so nobody would answer the others. */
function dealsIn(merchant: number, type: string) {
  const owner = users.find(({ supplier_id }) => supplier_id === merchant)
  // A merchant without a user passes, as there are no companies to compare.
  return !owner || companiesOf(owner).some(company => priceTypeOf(company) === type)
}

post('/bulk_contract/add_bulk_contract', ({ body, user, company }) => {
  const seller = suppliers.get(body.supplier_id)
  const purchase_amount = amountIn(body.purchase_amount)
  if (!seller)
    return refuse('商家不存在')
  if (!company)
    return refuse('请先添加企业')
  const switched = findCompanyProblem(body.buyer_org_id, company.id)
  if (switched)
    return refuse(switched)
  if (seller.id === user.supplier_id)
    return refuse('不能向自己的店铺采购')
  if (!body.goods_type)
    return refuse('请选择商品类型')
  if (!purchase_amount)
    return refuse('请填写采购数量')
  const price_type = priceTypeOf(company)
  if (!dealsIn(seller.id, price_type))
    return refuse(`该商家不做${price_type}业务，请更换企业或商家`)
  const { goods_type, contract_remark = '' } = body
  // Buyer and price type come from the caller's company, not from the body. createContract looks
  // both parties up without a check, so seller and company must have been found by now.
  const payload = { seller_org_id: seller.id, buyer_org_id: company.id, goods_type, purchase_amount, contract_remark, price_type }
  return answer(shownContract(contracts.add(madeBy(user.name, createContract(payload, newId())))))
})

post('/bulk_contract/update_bulk_contract_confirm', call('签约'))
get('/bulk_contract/update_bulk_contract_status_cancel', call('取消'))
get('/bulk_contract/update_bulk_contract_completed', call('完成'))

get('/bulk_contract/get_bulk_contract', (call) => {
  const contract = contracts.get(call.query.id)
  return contract && isOwn(call)(contract) ? answer(shownContract(contract)) : refuse(whyHidden(call.user, contract?.buyer_org_id, '合同'))
})

post('/bulk_contract/get_bulk_contract_page', call => pageOf(contracts.where(isOwn(call)).map(shownContract), call.body))

// The statuses exist only after shownContract, so mapping has to come before counting.
post('/bulk_contract/get_seller_bulk_contract_subscript', call =>
  answer(countsBy(contracts.where(isOwn(call)).map(shownContract), 'seller_contract_status', ['contract_num', 'buyer_org'], call.body)))
post('/bulk_contract/get_buyer_bulk_contract_subscript', call =>
  answer(countsBy(contracts.where(isOwn(call)).map(shownContract), 'buyer_contract_status', ['contract_num', 'seller_org'], call.body)))
