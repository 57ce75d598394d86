import type { ShareRequest } from '@/platform'
import { decodeText } from '@/utils/url'

export type CardRequest = Extract<ShareRequest, { type: 5 }>

/** The request as it goes to WeChat: its card opens the mini program on the home page, which leads on to the place's own. */
export function toSharedCard(request: CardRequest): CardRequest {
  const { path, webUrl } = request.miniProgram
  return {
    ...request,
    miniProgram: {
      ...request.miniProgram,
      path: path && `/pages/index/index?goto=${path}`,
      webUrl: webUrl && decodeText(webUrl),
    },
  }
}
