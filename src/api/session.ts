import { emit, removeStored, signedInUser, writeStored } from '@/platform'

declare module '@/platform/storage' {
  interface StoredValues {
    /** Whose everything is that is stored: it waits for them while nobody is signed in. */
    lastUser: string
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    /** Nobody is signed in any more: what is kept in memory for the user ends here. */
    'logout-refresh': void
  }
}

/** Drafts and the like stay for the user's return, but whoever looks at the phone now begins as a buyer. */
export function signOut(): void {
  const user = signedInUser()
  for (const key of ['userInfo', 'token', 'roleValue', 'sellerBulkContractInfo'] as const)
    removeStored(key)
  if (user)
    writeStored('lastUser', user)
  emit('logout-refresh')
}
