/*
 * Fetches the current open-screen poster as untyped JSON, with errors kept silent.
 */
import { client } from './client'
import { defineService } from './service'
import type { Json } from './types'

export const openScreenPosterApi = defineService(client, {
  // The `undefined` stands in for the query, so that the options arrive as the third argument.
  getCurrentForApp: client => (): Promise<Json> => client.get('/open_screen_poster/get_current_for_app', undefined, { silentError: true }),
})
