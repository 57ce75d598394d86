export interface VideoProps {
  src: string
  poster?: string
  autoplay?: boolean
  /** A camera's stream: no length, nothing to seek in. */
  live?: boolean
  loop?: boolean
  muted?: boolean
  /** The player's own; full screen always has them. */
  controls?: boolean
  /** In the page; in full screen the whole picture is seen. */
  fit?: 'contain' | 'cover'
  /** A sideways swipe over the picture seeks, as it always does in full screen. */
  swipeSeeks?: boolean
}
export interface VideoEvents {
  play: []
  pause: []
  ended: []
  /** What kind of event it was, and what the player knows of it. */
  failed: [event: { type: string; details?: string }]
  /** In seconds; the duration is 0 until it is known, and for a live stream. */
  time: [now: number, duration: number]
  fullScreen: [on: boolean]
}
export interface VideoControl {
  play(): void
  pause(): void
  seek(seconds: number): void
  /** Turned for a wide picture unless told otherwise. */
  enterFullScreen(landscape?: boolean): void
  leaveFullScreen(): void
}
