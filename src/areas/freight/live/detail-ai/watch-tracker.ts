/*
 * Reports one viewing session of a camera to analytics. Creating the tracker reports the start,
 * and the returned handlers report play, pause, end and unload. `playStart` and `totalWatched` are
 * shared by the handlers, so the time watched adds up over several plays.
 */
import type { Id } from '@/api/types'
import { sensorsTrack } from '@/analytics/useSensors'
import { randomHex32 } from '@/platform/random'

/** A random UUID (version 4). */
function uuid(): string {
  const digits = randomHex32()
  // The digit at index 16 is mapped to 8, 9, a or b, as the UUID standard demands: "e" is 14, 14 %
  // 4 is 2, which gives "a".
  const variant = '89ab'[Number.parseInt(digits[16]!, 16) % 4]
  return `${digits.slice(0, 8)}-${digits.slice(8, 12)}-4${digits.slice(13, 16)}-${variant}${digits.slice(17, 20)}-${digits.slice(20)}`
}

/** Records how long somebody watches a camera, in milliseconds. */
export function createWatchTracker(videoId: Id | undefined) {
  const id = uuid()
  const sessionStart = Date.now()
  // Zero means that nothing is playing.
  let playStart = 0
  let totalWatched = 0

  function report(event: string, more: object = {}) {
    const storage = JSON.stringify({ event, videoId, uuid: id, timestamp: Date.now(), ...more })
    void sensorsTrack(event, { storage }, { category: 'custom' })
  }

  function onPause() {
    // Ending and unloading also come through here, so a stretch that was already paused isn't
    // counted twice.
    if (!playStart)
      return
    const duration = Date.now() - playStart
    totalWatched += duration
    playStart = 0
    report('traffic_situation_video_pause', { duration })
  }

  report('traffic_situation_video_session_start', { sessionStart })

  return {
    report,
    onPlay() {
      playStart = Date.now()
      report('traffic_situation_video_play')
    },
    onPause,
    onEnded() {
      // Closes the running stretch first, as `totalWatched` would lack it otherwise.
      onPause()
      report('traffic_situation_video_end', { totalWatched })
    },
    onUnload() {
      onPause()
      report('traffic_situation_video_session_end', { sessionDuration: Date.now() - sessionStart, totalWatched })
    },
  }
}
