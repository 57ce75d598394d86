export interface Wechat {
  readonly pays: boolean
  share(request: ShareRequest): Promise<Outcome>
  pay(order: unknown): Promise<Outcome>
  openMiniProgram(target: { id: string; path: string; type: 0 }): Promise<void>
}
export type Outcome = 'done' | 'cancelled' | 'failed'
export type ShareRequest = { provider: 'weixin'; scene: 'WXSceneSession' | 'WXSceneTimeline'; title?: string; imageUrl?: string } & (
  | { type: 0; href: string; summary?: string }
  | { type: 5; miniProgram: { id: string; path: string; type: 0; webUrl: string } }
  | { type: 'image' })
