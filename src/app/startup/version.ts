import { isSecureAddress } from '@/api/secure-address'
import type { ApiResponse } from '@/api/types'
import { ask, download, phone, readDevice, restartApp } from '@/platform'
import { productionApiBase } from '@/settings'
import { afterFirstContent } from './first-content'

/** The back end's record of a published version. Numbers may be strings. */
export interface EditionInfo {
  edition_issue?: unknown
  edition_number?: number | string
  edition_url?: string
  /** "1": the app restarts after the installation, otherwise it quits. Only packages with "1" may be installed silently. */
  package_type?: number | string
  edition_silence?: unknown
  edition_force?: number | string
  edition_name?: string
  /** Items separated by ";". */
  describe?: string
}

export type VersionResult = { status: 'upgrade'; data: EditionInfo } | { status: 'none' | 'unavailable' }

const timeout = 5000
let running: Promise<VersionResult> | undefined

/**
 * Simultaneous callers share one request. Never fails: the result is "unavailable" if the phone doesn't support updates, or if no
 * response arrives in time.
 */
export function checkForUpdate(): Promise<VersionResult> {
  running ??= Promise.race([
    askForEdition(),
    new Promise<VersionResult>(resolve => setTimeout(resolve, timeout, { status: 'unavailable' })),
  ]).finally(() => running = undefined)
  return running
}

/**
 * The latest published version. Doesn't use the app's HTTP client: the request always goes to the production server, without
 * extra headers, loading overlays or toasts.
 */
export async function readEdition(): Promise<EditionInfo | undefined> {
  const { appId, os } = readDevice()
  const response = await fetch(`${productionApiBase}/edition/get_renew_edition`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ edition_type: appId, version_type: os, edition_number: phone.app?.versionCode || 0 }),
  })
  const answer = response.ok ? await response.json() as ApiResponse<EditionInfo | undefined> : undefined
  return answer?.ok ? answer.data : undefined
}

async function askForEdition(): Promise<VersionResult> {
  if (!phone.app)
    return { status: 'unavailable' }
  const { versionCode } = phone.app
  await afterFirstContent()
  try {
    const edition = await readEdition()
    return edition?.edition_issue && Number(edition.edition_number) > versionCode
      ? { status: 'upgrade', data: edition }
      : { status: 'none' }
  }
  catch {
    return { status: 'unavailable' }
  }
}

/** Only secure addresses are allowed, because the app runs the package without checking whether it was replaced on the way. */
export async function downloadPackage(url: string, progress?: (percent: number) => void): Promise<string> {
  if (!isSecureAddress(url))
    throw new Error(`An update may not come from "${url}"`)
  return (await download(url, progress)).path
}

let installing: Promise<void> | undefined

/** If an installation is already running, this waits for it instead of starting another one. */
export async function installUpdatePackage(url: string, whenFailed?: (error: unknown) => void): Promise<void> {
  installing ??= install(url).finally(() => installing = undefined)
  await installing.catch((error) => {
    console.error('install fail...', error)
    whenFailed?.(error)
  })
}

async function install(url: string): Promise<void> {
  await phone.app!.install(await downloadPackage(url))
  // The open pages may not work with the installed version, so the dialog offers nothing but a restart.
  if (await ask({ title: '更新提示', text: '新版本已经准备好，请重启应用', no: false, outlivesPage: true, persistent: true }) === 'yes')
    restartApp()
}
