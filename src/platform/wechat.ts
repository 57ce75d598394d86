export interface Wechat {
  /** Whether payments, and with them contracts for repeated payments, are possible. */
  readonly pays: boolean
  share(request: ShareRequest): Promise<Outcome>
  /** Takes the parameters that the back end has sent for the payment. */
  pay(order: unknown): Promise<Outcome>
  openMiniProgram(target: MiniProgramTarget): Promise<void>
}

export type Outcome = 'done' | 'cancelled' | 'failed'

interface MiniProgramTarget { id: string; path: string; type: 0 }

export type ShareRequest = { provider: 'weixin'; scene: 'WXSceneSession' | 'WXSceneTimeline'; title?: string; imageUrl?: string } & (
  | { type: 0; href: string; summary?: string }
  | { type: 5; miniProgram: MiniProgramTarget & { webUrl: string } }
  | { type: 'image' })
