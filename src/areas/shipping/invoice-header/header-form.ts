import type { InvoiceHeader } from '@/api/records/freight-network'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user's invoice header was saved or deleted. */
    'invoice-header-refresh': void
  }
}

export type HeaderForm = Omit<InvoiceHeader, 'id'>

interface HeaderField { label: string; type?: 'phone'; inputmode?: 'tel' }

/** In the order in which they are asked for. */
export const headerFields: Record<keyof HeaderForm, HeaderField> = {
  title: { label: '发票抬头' },
  tax_number: { label: '税号' },
  address: { label: '地址' },
  phone: { label: '电话', type: 'phone' },
  open_bank: { label: '开户银行' },
  bank_account: { label: '银行账户', inputmode: 'tel' },
}

export const fieldNames = Object.keys(headerFields) as (keyof HeaderForm)[]

export const toHeaderForm = (header?: InvoiceHeader | null) =>
  Object.fromEntries(fieldNames.map(name => [name, header?.[name] ?? ''])) as unknown as HeaderForm

export const invitationOf = (name: keyof HeaderForm) => `请输入${headerFields[name].label}`
