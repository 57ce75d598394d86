export interface VideoProps {
  src: string
  poster?: string
  autoplay?: boolean
  /** A camera's live stream: it has no duration, and the user can't skip forward or back. */
  live?: boolean
  loop?: boolean
  muted?: boolean
  /** Shows the player's own controls, which full screen always has. */
  controls?: boolean
  /** Only applies in the page. Full screen always shows the whole picture. */
  fit?: 'contain' | 'cover'
  /** With `controls`, a sideways swipe over the picture seeks, as it does in full screen. */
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
  /** Turns a wide video to landscape, unless told otherwise. */
  enterFullScreen(landscape?: boolean): void
  leaveFullScreen(): void
}
