import { readFile } from 'node:fs/promises'
import { now } from '../records'

/** A short clip, a still picture or a live stream that fits the name of a video. */
export async function findClip(key: string, isStill: boolean): Promise<{ type: string; file: Blob } | undefined> {
  const name = /fire|burn|stove/.test(key) ? 'fire' : /road|camera|traffic|live/.test(key) ? 'road' : 'yard'
  if (key.endsWith('.m3u8'))
    return { type: 'application/vnd.apple.mpegurl', file: new Blob([liveList()]) }
  if (key.endsWith('.ts'))
    return { type: 'video/mp2t', file: await read('road.stream') }
  // The covers of videos under "video/" are photographs, because there are only a few clips.
  if (!/\.(?:mp4|mov)$/.test(key) || (isStill && key.startsWith('video/')))
    return undefined
  return isStill
    ? { type: 'image/jpeg', file: await read(`${name}.jpg`) }
    : { type: 'video/mp4', file: await read(`${name}.mp4`) }
}

const read = async (name: string) => new Blob([await readFile(`${import.meta.dirname}/${name}`)])

const pieceSeconds = 10

/** The playlist of a live stream. Every segment is the same clip, but the segment numbers increase with the time. */
function liveList(): string {
  const first = Math.floor(now().getTime() / 1000 / pieceSeconds)
  const pieces = [0, 1, 2].map(i => `#EXT-X-DISCONTINUITY\n#EXTINF:${pieceSeconds}.0,\nroad-${first + i}.ts`)
  return `#EXTM3U\n#EXT-X-VERSION:3\n#EXT-X-TARGETDURATION:${pieceSeconds}\n#EXT-X-MEDIA-SEQUENCE:${first}\n#EXT-X-DISCONTINUITY-SEQUENCE:${first}\n${pieces.join('\n')}\n`
}
