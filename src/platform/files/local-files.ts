import { PlatformError } from '../host'

/** A file that the app can use until `releaseFile`, or until the app is closed. */
export interface LocalFile {
  /** Works as the source of a picture, a video and `fetch`, and ends in the file's extension if that is known. */
  path: string
  name: string
  /** In bytes. */
  size: number
  width?: number
  height?: number
  seconds?: number
}

interface Origin { name: string; webAddress?: string }

const origins = new Map<string, Origin>()

/** The extension at the end of a file name or an address, without the dot. */
export function extensionOf(name: string): string {
  return /\.([a-z0-9]{1,8})$/i.exec(name)?.[1] ?? ''
}

/** Adds the file's extension to its `blob:` address, after a "#", because uploads are named after the end of the path. */
export function localFile(blob: Blob, name: string, webAddress?: string): LocalFile {
  const extension = extensionOf(name) || (/\/(\w+)(?:\+\w+)?(?:;|$)/.exec(blob.type)?.[1] ?? '') // "octet-stream" names none
  const path = `${URL.createObjectURL(blob)}${extension && `#.${extension}`}`
  origins.set(path, { name, webAddress })
  return { path, name, size: blob.size }
}

export function originOf(path: string): Origin | undefined {
  return origins.get(path)
}

/** From a canvas, or from the text of a data address. */
export async function makeFile(data: Blob | string, name: string): Promise<LocalFile> {
  return localFile(typeof data === 'string' ? await readDataAddress(data) : data, name)
}

async function readDataAddress(text: string): Promise<Blob> {
  if (!text.startsWith('data:'))
    throw new PlatformError('failed', '图片格式不正确')
  return readFile(text)
}

export async function readFile(path: string): Promise<Blob> {
  const answer = await fetch(path).catch(() => undefined)
  if (!answer?.ok)
    throw new PlatformError('failed', '文件读取失败')
  return answer.blob()
}

/** In ms. The file may still be needed for a picture on the screen, or for a download that has just started. */
const stillReadFor = 60_000

/** Frees the memory of a file that the app needs no more; other addresses are left alone. */
export function releaseFile(path: string): void {
  origins.delete(path)
  if (path.startsWith('blob:'))
    setTimeout(() => URL.revokeObjectURL(path.split('#')[0]!), stillReadFor)
}
