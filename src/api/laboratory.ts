/*
 * Fetches the laboratory reports of one product by its id. Both fields of the result are optional,
 * so callers must cope without them.
 */
import { client } from './client'
import type { LaboratoryReport } from './records/goods'
import { defineService, get } from './service'
import type { Id } from './types'

export const laboratoryApi = defineService(client, {
  getLaboratoryByProductId: get<{ id: Id }, { platformLaboratoryreport?: LaboratoryReport[]; laboratory_time?: string }>('/goods_elasticsearch/get_laboratory_by_product_id'),
})
