import { copyText } from './device'
import { toast } from './notices'
import { saveToAlbum } from './files'
import { PlatformError } from './host'
import type { PhoneHost } from './host'
import { isPage } from './pages'
import type { Outcome, ShareRequest, Wechat } from './wechat'

/** Shows a toast, and waits long enough for it to be read before the page shows its own. */
async function tell(text: string): Promise<void> {
  toast(text)
  await new Promise(resolve => setTimeout(resolve, 1600))
}

/**
 * A card opens a page of the mini program. In a browser it becomes a link to the same page of this app, or to `webUrl` where the
 * app has no such page.
 */
async function linkOf(request: Exclude<ShareRequest, { type: 'image' }>): Promise<string> {
  if (request.type === 0)
    return request.href
  const { path, webUrl } = request.miniProgram
  const goto = new URL(path, location.href).searchParams.get('goto') ?? path
  const target = goto.replace(/^\//, '')
  return await isPage(target.split('?')[0]!) ? `${location.origin}${location.pathname}#/${target}` : webUrl
}

async function offerOf(request: ShareRequest): Promise<ShareData> {
  if (request.type !== 'image')
    return { title: request.title, text: request.type === 0 ? request.summary : undefined, url: await linkOf(request) }
  const picture = await (await fetch(request.imageUrl ?? '')).blob()
  return { files: [new File([picture], `分享图.${picture.type.replace(/^.*\//, '')}`, { type: picture.type })] }
}

async function share(request: ShareRequest): Promise<Outcome> {
  try {
    const offer = await offerOf(request)
    if (navigator.canShare?.(offer)) {
      const outcome = await shareBySystem(offer)
      if (outcome)
        return outcome
    }
    if (offer.files)
      await saveToAlbum(request.imageUrl!)
    else if (!await copyText(offer.url!))
      return 'failed'
    await tell(offer.files ? '图片已保存，请到微信中发送' : '链接已复制，请到微信中粘贴发送')
    return 'done'
  }
  catch (error) {
    console.error('The share failed', error)
    return 'failed'
  }
}

/** Undefined when the system's share sheet didn't open, for instance because the tap was too long ago. */
function shareBySystem(offer: ShareData): Promise<Outcome | undefined> {
  return navigator.share(offer).then(() => 'done', error => error.name === 'AbortError' ? 'cancelled' : undefined)
}

const wechat: Wechat = {
  pays: false,
  share,
  async pay() {
    await tell('浏览器中不能使用微信支付，请在手机应用中付款')
    return 'failed'
  },
  async openMiniProgram() {
    await tell('请在微信中打开 Kalvora 小程序')
    throw new PlatformError('missing', 'A browser opens no mini program')
  },
}

/** What the app can do in a plain browser: share, but neither pay in WeChat nor open a mini program. */
export const browserHost: PhoneHost = { wechat }
