import { openPage, pageStack, readStored, writeStored } from '@/platform'
import { parseDateValue } from '@/utils/time'

declare module '@/platform/storage' {
  interface StoredValues {
    /** When the guide was opened for this user, in milliseconds. */
    [key: `coalBossGuideShown_${string}`]: number
  }
}

const newFor = 7 * 24 * 60 * 60 * 1000
const guideAfter = 800
let isPending = false

/** Opens the beginner's guide once for a user who came within the last seven days. */
export async function offerNewUserGuide(): Promise<void> {
  const user = readStored('userInfo')
  const key = `coalBossGuideShown_${user?.id}` as const
  const cameAt = parseDateValue(user?.create_time)
  if (isPending || !user?.id || readStored(key) || !cameAt || Date.now() - cameAt.getTime() > newFor)
    return
  isPending = true
  await new Promise(resolve => setTimeout(resolve, guideAfter))
  if (!pageStack().at(-1)?.route.includes('coal-boss/coal-boss') && await openPage('/subPackages/mine-package/coal-boss/coal-boss?from=login'))
    writeStored(key, Date.now())
  isPending = false
}
