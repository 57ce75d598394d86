import type { Stop } from '../lifetime'

const isStream = (address: string) => /\.m3u8(?:[?#]|$)/i.test(address)

/** Gives a video its source. A stream that the browser can't play by itself is played by hls.js, which is loaded on demand. */
export function attachSource(video: HTMLVideoElement, address: string, failed: (error: unknown) => void): Stop {
  if (isStream(address) && !video.canPlayType('application/vnd.apple.mpegurl'))
    return readStream(video, address, failed)
  video.src = address
  return () => {
    video.removeAttribute('src')
    video.load()
  }
}

function readStream(video: HTMLVideoElement, address: string, failed: (error: unknown) => void): Stop {
  let close = () => {}
  let ended = false
  import('hls.js').then(({ default: Hls }) => {
    if (ended)
      return
    if (!Hls.isSupported())
      return failed(new Error('This browser plays no streams'))
    const reader = new Hls()
    close = () => reader.destroy()
    reader.on(Hls.Events.ERROR, (_, error) => error.fatal && failed(error))
    reader.loadSource(address)
    reader.attachMedia(video)
  }).catch(failed)
  return () => {
    ended = true
    close()
  }
}
