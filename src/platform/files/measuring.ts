/*
 * Finds the pixel size of a picture or video by loading it in an element that is never added to
 * the page. Both exported functions wait in `loaded`, which settles on the awaited event, an error
 * or the time limit, whichever comes first.
 */
import { PlatformError } from '../host'

const timeout = 8000

/** Loads a file into an element. Fails when it can't be read, or nothing happens in time. */
function loaded<T extends HTMLImageElement | HTMLVideoElement>(element: T, event: string, address: string): Promise<T> {
  return new Promise((resolve, reject) => {
    const fail = () => reject(new PlatformError('failed', '文件无法识别'))
    element.addEventListener(event, () => resolve(element), { once: true })
    element.addEventListener('error', fail, { once: true })
    // Not cancelled on success: a promise settles once, so a late `fail` changes nothing.
    setTimeout(fail, timeout)
    element.src = address
  })
}

export async function pictureSize(url: string): Promise<{ width: number; height: number }> {
  const picture = await loaded(new Image(), 'load', url)
  return { width: picture.naturalWidth, height: picture.naturalHeight }
}

export async function videoSize(url: string): Promise<{ width: number; height: number; seconds?: number }> {
  const video = Object.assign(document.createElement('video'), { preload: 'metadata', muted: true, playsInline: true })
  await loaded(video, 'loadedmetadata', url)
  // Read before the source is removed, since unloading resets these values.
  const { videoWidth: width, videoHeight: height, duration } = video
  video.removeAttribute('src')
  video.load() // phones allow few open decoders
  return Number.isFinite(duration) ? { width, height, seconds: duration } : { width, height }
}
