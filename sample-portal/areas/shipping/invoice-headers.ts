import type { InvoiceHeader } from '@/api/records/freight-network'
import { answer, get, post, refuse } from '../../portal'
import { collection } from '../../records'
import { addressOf, companies } from '../accounts/companies'

/** Each user has one at most; `owner` is the user. */
const headers = collection<InvoiceHeader & { id: number; owner: number }>('invoice headers', () =>
  companies.where(({ id }) => id === 2003).map(company => ({
    id: 31,
    owner: company.owner_id,
    title: company.company_name,
    tax_number: company.enterprise_unified_code ?? '',
    address: addressOf(company),
    phone: company.phone,
    open_bank: '蒙原银行东胜支行',
    bank_account: '6200990100003100',
  })))

const fields = ['title', 'tax_number', 'address', 'phone', 'open_bank', 'bank_account'] as const

const headerOf = ({ id }: { id: number }) => headers.find(({ owner }) => owner === id)

const read = (body: any) => {
  const form = Object.fromEntries(fields.map(field => [field, String(body[field] ?? '')])) as Record<typeof fields[number], string>
  return Object.values(form).every(Boolean) ? form : undefined
}

get('/invoice_info/get_invoice_info', ({ user }) => {
  const { owner, ...header } = headerOf(user) ?? {}
  return answer(owner ? header : null)
})

post('/invoice_info/add_invoice_info', ({ user, body }) => {
  const form = read(body)
  if (!form)
    return refuse('请填写完整的发票抬头')
  return headerOf(user) ? refuse('发票抬头添加最大数量1个') : answer(headers.add({ ...form, owner: user.id }).id, '添加成功')
})

post('/invoice_info/update_invoice_info', ({ user, body }) => {
  const header = headerOf(user)
  const form = read(body)
  if (!header || String(header.id) !== String(body.id))
    return refuse('发票抬头不存在')
  return form ? answer(Object.assign(header, form).id, '修改成功') : refuse('请填写完整的发票抬头')
})

get('/invoice_info/delete_invoice_info', ({ user }) => {
  const header = headerOf(user)
  return header && headers.remove(header.id) ? answer(null, '删除成功') : refuse('还没有发票抬头')
})
