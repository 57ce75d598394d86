export interface WebFrameProps {
  src: string
  /**
   * The web page has a title bar with a back button of its own. The app shows its own bar only while the page is loading or has
   * failed to load.
   */
  bare?: boolean
}
export interface WebFrameEvents {
  /** Messages that the web page has posted. A posted list arrives as several messages. */
  messages: [list: unknown[]]
  failed: []
}
export interface WebFrameControl {
  /** Posts a message with `name` and `data` to the web page. */
  call(name: string, data: unknown): void
}
