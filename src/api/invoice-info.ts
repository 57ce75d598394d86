import { client } from './client'
import type { InvoiceHeader } from './records/freight-network'
import { defineService, get, loadingBar, post, postWhole } from './service'

export const invoiceInfoApi = defineService(client, {
  getInvoiceInfo: get<void, InvoiceHeader | null>('/invoice_info/get_invoice_info', loadingBar),
  deleteInvoiceInfo: get<void, unknown>('/invoice_info/delete_invoice_info', '加载中'),
  addInvoiceInfo: post<Omit<InvoiceHeader, 'id'>, unknown>('/invoice_info/add_invoice_info', '加载中'),
  updateInvoiceInfo: postWhole<InvoiceHeader, unknown>('/invoice_info/update_invoice_info', '加载中'),
})
