import { findGoodsOperations } from '@/api/find-goods'
import { createHttpClient } from '@/api/http-client'
import { defineService } from '@/api/service'
import { readStored } from '@/platform'
import { productionApiBase } from '@/settings'

/** Whatever server testers have chosen, a video that somebody shared is on the real one. */
const client = createHttpClient({ server: productionApiBase, customHeaders: { 'end-side': 'APP' } })

/** The operations on videos, as the user who is signed in by then. */
export const videoApi = new Proxy(defineService(client, findGoodsOperations), {
  get(api, name: keyof typeof findGoodsOperations) {
    client.setCustomHeaders({ 'Authorization': readStored('token') ?? '', 'login-device-id': readStored('loginDeviceId') ?? '' })
    return api[name]
  },
})
