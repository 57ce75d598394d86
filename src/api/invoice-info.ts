import { client } from './client'
import { defineService, get, post } from './service'

export const invoiceInfoApi = defineService(client, {
  getInvoiceInfo: get<void>('/invoice_info/get_invoice_info', '加载中'),
  deleteInvoiceInfo: get<void>('/invoice_info/delete_invoice_info', '加载中'),
  addInvoiceInfo: post('/invoice_info/add_invoice_info', '加载中'),
  updateInvoiceInfo: post('/invoice_info/update_invoice_info', '加载中'),
})
