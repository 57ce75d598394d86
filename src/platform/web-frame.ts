export interface WebFrameProps {
  src: string
  /** The web page draws its title and way back itself: the app's own stand there until it has come, and when it doesn't. */
  bare?: boolean
}
export interface WebFrameEvents {
  /** What the web page has posted; several at once when it posts a list. */
  messages: [list: unknown[]]
  failed: []
}
export interface WebFrameControl {
  /** Hands data to the web page, which hears a message with `name` and `data`. */
  call(name: string, data: unknown): void
}
