import { emit, openPage, readStored, removeStored, restartAt, writeStored } from '@/platform'
import { tabs } from '../tabs'
import { markFirstContent } from './first-content'
import { isTabPagePath, validateStartupTarget } from './target'
import type { EditionInfo, VersionResult } from './version'
import { checkForUpdate, installUpdatePackage } from './version'

declare module '@/platform/storage' {
  interface PhoneValues {
    /** True from the launch until the start-up page has finished. Pages requested by links and push messages wait for that. */
    startupGateActive: boolean
    startupPendingTarget: string
    /** This launch may show the poster. */
    startupAdEligible: boolean
    /** An upgrade was found since the launch, so the home page doesn't show the prompt about new prices. */
    startupUpgradePrompted: boolean
    /** The upgrade that the home page still has to offer in a dialog. */
    startupPendingUpgrade: EditionInfo
    startupVersionCheckDone: boolean
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    /** Asks the app root to start the services that need consent. The function is called when they have started or failed. */
    ensureStartupServices: () => void
    /** A link or push message has requested a page while the start-up page is open. */
    startupDirectTargetReceived: string
    startupFlowCompleted: void
    startupUpgradeReady: void
    startupVersionCheckComplete: void
  }
}

const silentInstallationDelay = 500

const followed = new WeakSet<Promise<VersionResult>>()

/** Waits for a version check and handles its result, only once if several callers share the check. */
export async function followVersionCheck(check = checkForUpdate()): Promise<void> {
  if (followed.has(check))
    return
  followed.add(check)
  applyVersionResult(await check)
}

/** Passes an upgrade on to the home page, or installs it silently. */
function applyVersionResult(result: VersionResult): void {
  if (result.status === 'upgrade') {
    const edition = result.data
    writeStored('startupUpgradePrompted', true)
    if (String(edition.package_type) === '1' && edition.edition_silence) {
      setTimeout(() => void installUpdatePackage(edition.edition_url ?? ''), silentInstallationDelay)
    }
    else {
      writeStored('startupPendingUpgrade', edition)
      emit('startupUpgradeReady')
    }
  }
  writeStored('startupVersionCheckDone', true)
  emit('startupVersionCheckComplete')
}

/** Ends the start-up and opens the requested page or the home page. From now on requested pages open immediately. */
export async function handOverStartup(): Promise<void> {
  const home = `/${tabs[0]!.route}`
  const target = validateStartupTarget(readStored('startupPendingTarget')) || home
  endGate()
  if (target !== home)
    markFirstContent()
  const isOpen = await (isTabPagePath(target) ? openPage(target) : restartAt(target))
  if (!isOpen)
    await openPage(home)
}

/** For development: opens the page in the browser's address directly, without the poster and the start-up page. */
export async function skipStartup(address: string): Promise<void> {
  markFirstContent()
  void followVersionCheck()
  endGate()
  if (!await openPage(address))
    await openPage(tabs[0]!.route)
}

function endGate(): void {
  removeStored('startupPendingTarget')
  removeStored('startupAdEligible')
  writeStored('startupGateActive', false)
  emit('startupFlowCompleted')
}
