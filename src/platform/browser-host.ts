import { copyText } from './device'
import { toast } from './feedback'
import type { PhoneHost } from './host'
import { isPage } from './pages'
import type { Outcome, ShareRequest, Wechat } from './wechat'

/** Long enough to be read before the page says how it went. */
async function tell(text: string): Promise<void> {
  toast(text)
  await new Promise(resolve => setTimeout(resolve, 1600))
}

/** A card opens a page of the mini program; the browser leads to the same page of this app. */
function linkOf(request: ShareRequest): string | undefined {
  if (request.type === 0)
    return request.href
  if (request.type === 'image')
    return request.imageUrl
  const { path, webUrl } = request.miniProgram
  const target = decodeURIComponent(/[?&]goto=([^&]*)/.exec(path)?.[1] ?? path).replace(/^\//, '')
  return isPage(target.split('?')[0]!) ? `${location.origin}${location.pathname}#/${target}` : webUrl
}

async function share(request: ShareRequest): Promise<Outcome> {
  const url = linkOf(request)
  if (!url)
    return 'failed'
  const offer: ShareData = { title: request.title, text: request.type === 0 ? request.summary : undefined, url }
  if (navigator.canShare?.(offer)) {
    try {
      await navigator.share(offer)
      return 'done'
    }
    catch (error) {
      if ((error as DOMException).name === 'AbortError')
        return 'cancelled'
    }
  }
  if (!await copyText(url))
    return 'failed'
  await tell('链接已复制，请到微信中粘贴发送')
  return 'done'
}

const wechat: Wechat = {
  pays: false,
  share,
  async pay() {
    await tell('浏览器中不能使用微信支付，请在手机应用中付款')
    return 'failed'
  },
  openMiniProgram: () => tell('请在微信中打开 Kalvora 小程序'),
}

/** What a plain browser gives beyond its own facilities. */
export const browserHost: PhoneHost = { wechat }
