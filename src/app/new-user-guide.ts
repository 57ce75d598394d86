import { openPage, pageStack, readStored, writeStored } from '@/platform'
import { parseDateValue } from '@/utils/time'

declare module '@/platform/storage' {
  interface StoredValues {
    /** When the guide was opened for this user, in milliseconds. */
    [key: `coalBossGuideShown_${string}`]: number
  }
}

const newUserPeriod = 7 * 24 * 60 * 60 * 1000
const guideDelay = 800
let isPending = false

/** Opens the beginner's guide for users who registered within the last seven days, but only once on each phone. */
export async function offerNewUserGuide(): Promise<void> {
  const user = readStored('userInfo')
  const key = `coalBossGuideShown_${user?.id}` as const
  const registeredAt = parseDateValue(user?.create_time)
  if (isPending || !user?.id || readStored(key) || !registeredAt || Date.now() - registeredAt.getTime() > newUserPeriod)
    return
  isPending = true
  await new Promise(resolve => setTimeout(resolve, guideDelay))
  if (!pageStack().at(-1)?.route.includes('coal-boss/coal-boss') && await openPage('/subPackages/mine-package/coal-boss/coal-boss?from=login'))
    writeStored(key, Date.now())
  isPending = false
}
