import { isSecureAddress } from '@/api/secure-address'
import type { ApiResponse } from '@/api/types'
import { ask, download, phone, readDevice, restartApp } from '@/platform'
import { productionApiBase } from '@/settings'
import { afterFirstContent } from './first-content'

/** What the back end says of a published version. Numbers may come as texts. */
export interface EditionInfo {
  edition_issue?: unknown
  edition_number?: number | string
  edition_url?: string
  /** "1": the app restarts after the installation, the only kind that may install silently. Else it quits. */
  package_type?: number | string
  edition_silence?: unknown
  edition_force?: number | string
  edition_name?: string
  /** Items separated by ";". */
  describe?: string
}

export type VersionResult = { status: 'upgrade'; data: EditionInfo } | { status: 'none' | 'unavailable' }

const answerWithin = 5000
let running: Promise<VersionResult> | undefined

/** Callers of the same moment share one request. Never fails: a phone that can't tell, or a late answer, is "unavailable". */
export function checkForUpdate(): Promise<VersionResult> {
  running ??= Promise.race([
    askForEdition(),
    new Promise<VersionResult>(resolve => setTimeout(resolve, answerWithin, { status: 'unavailable' })),
  ]).finally(() => running = undefined)
  return running
}

/** The latest published version. Not through the app's client: always the production server, without headers, masks or toasts. */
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

/** Packages are run unseen, so nobody on the way may put another in their place. */
export async function downloadPackage(url: string, progress?: (percent: number) => void): Promise<string> {
  if (!isSecureAddress(url))
    throw new Error(`An update may not come from "${url}"`)
  return (await download(url, progress)).path
}

let installing: Promise<void> | undefined

/** Whoever asks while one is being installed waits for that one. */
export async function installUpdatePackage(url: string, whenFailed?: (error: unknown) => void): Promise<void> {
  installing ??= install(url).finally(() => installing = undefined)
  await installing.catch((error) => {
    console.error('install fail...', error)
    whenFailed?.(error)
  })
}

async function install(url: string): Promise<void> {
  await phone.app!.install(await downloadPackage(url))
  // What is open now may no longer fit what is installed: nothing but a restart leads on.
  if (await ask({ title: '更新提示', text: '新版本已经准备好，请重启应用', no: false, outlivesPage: true, stays: true }) === 'yes')
    restartApp()
}
