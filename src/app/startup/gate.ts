import { emit, openPage, readStored, removeStored, restartAt, writeStored } from '@/platform'
import { tabs } from '../tabs'
import { markFirstContent } from './first-content'
import { isTabPagePath, validateStartupTarget } from './target'
import type { EditionInfo, VersionResult } from './version'
import { checkForUpdate, installUpdatePackage } from './version'

declare module '@/platform/storage' {
  interface PhoneValues {
    /** From the launch until the start-up page hands over. Targets from outside wait meanwhile. */
    startupGateActive: boolean
    startupPendingTarget: string
    /** This launch may show the poster. */
    startupAdEligible: boolean
    /** This launch found an upgrade: the home page then asks nothing else. */
    startupUpgradePrompted: boolean
    /** The upgrade for which the home page opens the dialog, once. */
    startupPendingUpgrade: EditionInfo
    startupVersionCheckDone: boolean
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    /** Asks the app root for the services that need consent; calls back when they run. */
    ensureStartupServices: () => void
    /** A page from outside was asked for while the start-up page is open. */
    startupDirectTargetReceived: string
    startupFlowCompleted: void
    startupUpgradeReady: void
    startupVersionCheckComplete: void
  }
}

const silentInstallationAfter = 500

const followed = new WeakSet<Promise<VersionResult>>()

/** Waits for a version check and acts on its outcome, once however many share the check. */
export async function followVersionCheck(check = checkForUpdate()): Promise<void> {
  if (followed.has(check))
    return
  followed.add(check)
  applyVersionResult(await check)
}

/** Takes an upgrade to the home page, or installs it silently. */
function applyVersionResult(result: VersionResult): void {
  if (result.status === 'upgrade') {
    const edition = result.data
    writeStored('startupUpgradePrompted', true)
    if (String(edition.package_type) === '1' && edition.edition_silence) {
      setTimeout(() => void installUpdatePackage(edition.edition_url ?? ''), silentInstallationAfter)
    }
    else {
      writeStored('startupPendingUpgrade', edition)
      emit('startupUpgradeReady')
    }
  }
  writeStored('startupVersionCheckDone', true)
  emit('startupVersionCheckComplete')
}

/** Ends the start-up: from now on pages open as they are asked for. */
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

/** Development opens the page of the browser's address as it stands, without poster and start-up page. */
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
