import { phone, PlatformError } from '../host'
import { extensionOf, originOf, readFile, releaseFile } from './local-files'
import { download } from './transfer'

/** A browser has no album of its own, so it downloads the picture. */
export async function saveToAlbum(path: string): Promise<void> {
  if (phone.overrides?.saveToAlbum)
    return phone.overrides.saveToAlbum(path)
  await letUserSave(path, originOf(path)?.name || '图片')
}

/** For the app itself: the path still holds after a restart. A browser leaves the keeping to its cache. */
export async function keepFile(path: string): Promise<string> {
  const address = originOf(path)?.webAddress
  if (!address)
    throw new PlatformError('missing', '此文件无法长期保存')
  releaseFile(path)
  return address
}

/** For the user; answers the place to show them. */
export async function exportFile(path: string, name: string): Promise<string> {
  return `/下载/${await letUserSave(path, name)}`
}

/** What a browser shows in a tab of its own. Nothing that could run scripts: the tab belongs to the app's origin. */
const readable: Record<string, string> = {
  pdf: 'application/pdf',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
}

/** In a tab, or as a download where the browser doesn't show such files or opens no tab. */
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
  // A browser follows a link to another site in place of saving it.
  const local = /^(?:blob|data):/.test(path) ? path : (await download(path)).path
  const link = document.createElement('a')
  link.href = local
  link.download = extensionOf(name) || !extensionOf(local) ? name : `${name}.${extensionOf(local)}`
  link.click()
  if (local !== path)
    releaseFile(local)
  return link.download
}
