import { phone, PlatformError } from '../host'
import { extensionOf, originOf, readFile, releaseFile } from './local-files'
import { download } from './transfer'

/** A browser has no album of its own, so it downloads the picture. */
export async function saveToAlbum(path: string): Promise<void> {
  if (phone.overrides?.saveToAlbum)
    return phone.overrides.saveToAlbum(path)
  await letUserSave(path, originOf(path)?.name || '图片')
}

/**
 * Returns a path of a downloaded file that still works after a restart. This is the file's web address, so keeping the file is
 * left to the browser's cache.
 */
export async function keepFile(path: string): Promise<string> {
  const address = originOf(path)?.webAddress
  if (!address)
    throw new PlatformError('missing', '此文件无法长期保存')
  releaseFile(path)
  return address
}

/** Saves a file for the user, and returns its location to show to them. */
export async function exportFile(path: string, name: string): Promise<string> {
  return `/下载/${await letUserSave(path, name)}`
}

/** The types that open in a new tab. Only add types that can't run scripts: the tab has the app's origin. */
const readable: Record<string, string> = {
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
}

/** Opens a file in a new tab, or downloads it if its type isn't `readable` or the browser can't show it. */
export async function viewDocument(path: string, type: string): Promise<void> {
  const kind = readable[type.toLowerCase()]
  if (kind && (kind !== readable.pdf || navigator.pdfViewerEnabled)) {
    const page = URL.createObjectURL(new Blob([await readFile(path)], { type: kind }))
    if (open(page))
      return
    URL.revokeObjectURL(page)
  }
  await letUserSave(path, originOf(path)?.name || `文件.${type}`)
}

async function letUserSave(path: string, name: string): Promise<string> {
  // Browsers open a link to another site instead of downloading it, so the file is fetched first.
  const local = /^(?:blob|data):/.test(path) ? path : (await download(path)).path
  const link = document.createElement('a')
  link.href = local
  link.download = extensionOf(name) || !extensionOf(local) ? name : `${name}.${extensionOf(local)}`
  link.click()
  if (local !== path)
    releaseFile(local)
  return link.download
}
