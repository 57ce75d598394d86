import { findGoodsOperations } from '@/api/find-goods'
import { createHttpClient } from '@/api/http-client'
import { defineService } from '@/api/service'
import { readStored } from '@/platform'
import { productionApiBase } from '@/settings'

/** Shared videos are on the production server, whichever server a tester has chosen. */
const client = createHttpClient({ server: productionApiBase, customHeaders: { 'end-side': 'APP' } })

/** The operations on videos. Each call is made as the user who is signed in at that time. */
export const videoApi = new Proxy(defineService(client, findGoodsOperations), {
  get(api, name: keyof typeof findGoodsOperations) {
    client.setCustomHeaders({ 'Authorization': readStored('token') ?? '', 'login-device-id': readStored('loginDeviceId') ?? '' })
    return api[name]
  },
})
