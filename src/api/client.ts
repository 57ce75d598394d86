import { readStored, whenEvent } from '@/platform'
import { apiServerBases, firstApiBase } from '@/settings'
import { createHttpClient } from './http-client'

export { redirectToLogin } from './redirect-to-login'

declare module '@/platform/storage' {
  interface StoredValues {
    /** The session of the signed-in user. Call `refreshAuthorizationHeader` after changing it. */
    token: string
  }
  interface PhoneValues {
    /** Call `refreshDeviceIdHeader` after changing it. */
    loginDeviceId: string
  }
}

/** The client of the back end that the service objects share. Only the page of a single video has its own. */
export const client = createHttpClient({
  server: firstApiBase,
  customHeaders: { 'end-side': 'APP' },
})

export function refreshAuthorizationHeader(): void {
  client.setCustomHeaders({ Authorization: readStored('token') ?? '' })
}

export function refreshDeviceIdHeader(): void {
  client.setCustomHeaders({ 'login-device-id': readStored('loginDeviceId') ?? '' })
}

refreshAuthorizationHeader()
refreshDeviceIdHeader()
whenEvent('logout-refresh', refreshAuthorizationHeader)

/** Switches to another server until the app starts again. An unknown name changes nothing. */
export function switchApiServer(name: string): void {
  if (Object.hasOwn(apiServerBases, name))
    client.setServer(apiServerBases[name as keyof typeof apiServerBases])
}

/** The address of the server now chosen. */
export const currentApiBase = (): string => client.server
