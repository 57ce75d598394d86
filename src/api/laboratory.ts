import { client } from './client'
import { defineService, get } from './service'

export const laboratoryApi = defineService(client, {
  getLaboratoryByProductId: get('/goods_elasticsearch/get_laboratory_by_product_id'),
})
