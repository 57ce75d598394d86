import { openScreenPosterApi } from '@/api/open-screen-poster'
import { download, emit, keepFile, readStored, releaseFile, removeStored, writeStored } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { addQuery, isHttpUrl } from '@/utils/url'

/** The back end's record of the poster that is shown when the app starts. */
export interface OpenScreenAdConfig {
  id?: string | number
  /** "YYYY-MM-DD HH:mm:ss" in UTC+08:00. */
  start_time?: string
  end_time?: string
  picture_url?: string
  update_time?: string
  /** The page that a tap on the poster opens. */
  net_path?: string
}

/** The saved copy of a poster's picture, so that the next start shows it without the network. */
interface OpenScreenAdAsset { configId: string | number; url: string; revision: string; path: string }

declare module '@/platform/storage' {
  interface PhoneValues {
    openScreenAdConfig: OpenScreenAdConfig
    openScreenAdRemoteAsset: OpenScreenAdAsset
  }
}
declare module '@/platform/events' {
  interface AppEvents {
    openScreenAdAssetUpdated: { config: OpenScreenAdConfig; assetPath: string }
  }
}

const defaultPosterImage = './static/open-screen-ad/d11.png'
const timeout = 3000

export function isOpenScreenAdActive(poster: OpenScreenAdConfig | undefined, now = Date.now()): boolean {
  if (!poster?.id || !poster.start_time || !poster.end_time || !poster.picture_url)
    return false
  const [start, end] = [poster.start_time, poster.end_time].map(time => Date.parse(`${String(time).replace(' ', 'T')}+08:00`))
  return start! <= now && Math.floor(now / 1000) * 1000 <= end!
}

export function readOpenScreenAdConfig(): OpenScreenAdConfig | undefined {
  const stored = readStored('openScreenAdConfig')
  return typeof stored === 'object' ? stored : undefined
}

function savedPicture(poster: OpenScreenAdConfig | undefined): string | undefined {
  const asset = readStored('openScreenAdRemoteAsset')
  const isSaved = poster?.id && poster.picture_url && asset?.configId === poster.id
    && asset.url === poster.picture_url && asset.revision === (poster.update_time ?? '')
  return isSaved ? asset.path : undefined
}

export const openScreenAdImagePath = (poster: OpenScreenAdConfig | undefined): string => savedPicture(poster) ?? defaultPosterImage

/** Call this if the saved picture can't be shown, because the phone may have deleted it. The next refresh downloads it again. */
export const forgetOpenScreenAdAsset = (): void => removeStored('openScreenAdRemoteAsset')

function pictureAddress(url: string): string {
  const address = isHttpUrl(url) ? url : ossBaseUrl + url.replace(/^\/+/, '')
  return address.startsWith(ossBaseUrl) ? addQuery(address, { open_screen_refresh: Date.now() }) : address
}

/** Saves the picture for the next start and returns its path, or an empty string if that fails. */
export async function downloadOpenScreenAdAsset(url: string, configId: string | number, revision: string): Promise<string> {
  const before = readStored('openScreenAdRemoteAsset')
  try {
    const path = await keepFile((await download(pictureAddress(url))).path)
    writeStored('openScreenAdRemoteAsset', { configId, url, revision, path })
    if (before?.path && before.path !== path)
      releaseFile(before.path)
    return path
  }
  catch {
    return ''
  }
}

/** Updates the stored poster, mostly for the next start. If anything fails, the old one is kept. */
export async function refreshOpenScreenAd(): Promise<void> {
  try {
    const poster = await Promise.race([
      openScreenPosterApi.getCurrentForApp() as Promise<OpenScreenAdConfig | undefined>,
      new Promise<never>((_, reject) => setTimeout(() => reject(new Error('开屏配置请求超时')), timeout)),
    ])
    if (!isOpenScreenAdActive(poster))
      return removeStored('openScreenAdConfig')
    const config = poster!
    // This also runs when the user returns to the app, and usually the poster hasn't changed.
    const assetPath = savedPicture(config) ?? await downloadOpenScreenAdAsset(config.picture_url!, config.id!, config.update_time ?? '')
    if (!assetPath)
      return
    writeStored('openScreenAdConfig', config)
    emit('openScreenAdAssetUpdated', { config, assetPath })
  }
  catch {}
}
