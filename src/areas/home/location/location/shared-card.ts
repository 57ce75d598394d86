import type { ShareRequest } from '@/platform'
import { decodeText } from '@/utils/url'

export type CardRequest = Extract<ShareRequest, { type: 5 }>

/** The share request for WeChat. Its card opens the home page of the mini program, which then opens the page of the place. */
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
