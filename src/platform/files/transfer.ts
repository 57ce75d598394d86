/*
 * Moves files over HTTP in both directions through `send`, which resolves for any HTTP status and
 * rejects only when there is none. So `download` checks the status itself before it makes a local
 * file of the body, while `upload` leaves that to its caller.
 */
import { decodeText } from '../address'
import { PlatformError } from '../host'
import type { LocalFile } from './local-files'
import { extensionOf, localFile, originOf, readFile } from './local-files'

type Progress = (percent: number) => void

const idleTimeout = 60_000

/** Fetches a file. Any status but 200 is a failure. */
export async function download(url: string, progress?: Progress): Promise<LocalFile> {
  const request = await send(url, undefined, progress)
  if (request.status !== 200)
    throw new PlatformError('failed', '文件下载失败', request.status)
  return localFile(request.response, nameIn(url), url)
}

/** Sends a file as the last part of a form, named "file", and returns the HTTP status. */
export async function upload(url: string, path: string, fields: Record<string, string>, progress?: Progress): Promise<number> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields))
    form.append(name, value)
  form.append('file', await readFile(path), originOf(path)?.name ?? `file.${extensionOf(path)}`)
  return (await send(url, form, progress)).status
}

/** `fetch` doesn't report the progress of an upload. */
function send(url: string, form?: FormData, progress?: Progress): Promise<XMLHttpRequest> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest()
    let idleTimer: ReturnType<typeof setTimeout>
    // Limits the silence, not the whole transfer: a slow one may take minutes as long as progress
    // events keep coming.
    const restartTimer = () => {
      clearTimeout(idleTimer)
      // An aborted request ends with status 0, so "loadend" below rejects.
      idleTimer = setTimeout(() => request.abort(), idleTimeout)
    }
    // Below any percentage, so that a first 0 is reported too.
    let reported = -1
    const report = ({ loaded, total }: ProgressEvent) => {
      restartTimer()
      // `total` is 0 while the length is unknown, which keeps the percentage at 0.
      const percent = total ? Math.floor(loaded / total * 100) : 0
      if (percent !== reported)
        progress?.(reported = percent)
    }
    request.open(form ? 'POST' : 'GET', url)
    request.responseType = 'blob'
    ;(form ? request.upload : request).addEventListener('progress', report)
    request.addEventListener('loadend', () => {
      clearTimeout(idleTimer)
      if (request.status)
        resolve(request)
      else
        reject(new PlatformError('failed', '抱歉，网络暂时不给力'))
    })
    restartTimer()
    request.send(form)
  })
}

/**
 * From "/a/b.jpg?x=1#top" the query and fragment are cut first, then "b.jpg" is taken.
 */
const nameIn = (url: string): string => decodeText(url.replace(/[?#].*$/, '').split('/').at(-1)!)
