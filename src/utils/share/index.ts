import { sensorsTrack } from '@/analytics/useSensors'
import { userId } from '@/composables/useUser'
import type { ShareRequest } from '@/platform'
import { abortIfPageLeft, phone, releaseFile, showLayer, startMask, toast, wasHandled, whenAppShown } from '@/platform'
import { miniProgramId, shareCardFallbackUrl } from '@/settings'
import { addQuery } from '../url'
import { miniProgramPath } from '../phone'
import { cutText } from '../text'
import { maxShareSummaryLength } from './coal-source'
import { isShareImageOverLimit, resolveWechatShareImage, shareImageOverLimitText, toShareImageUrl } from './share-image'
import ShareSheet from './ShareSheet.vue'

export * from './coal-source'
export * from './share-image'

/** What a screen offers for sharing. */
export interface SharePayload {
  title?: string
  summary?: string
  imageUrl?: string
  /** Used instead of `imageUrl` on a mini-program card. */
  imageMiniUrl?: string
  /** The URL of the web page. */
  href: string
  /** The page of the mini program. If set, a friend gets a mini-program card instead of a link. */
  miniUrl?: string
  /** Maximum time for which "分享中..." is shown, in ms. */
  maxMaskTime?: number
}

type Scene = ShareRequest['scene']
type SharedMiniProgram = Extract<ShareRequest, { type: 5 }>['miniProgram']
/** With the target that the user chose (friend or Moments), and the name of the share in the analytics. */
export type ChosenShare = SharePayload & { scene: Scene; type: string }

const quotationTexts = {
  title: '【Kalvora】每天早8:30更新报价，Kalvora团队采集了近200家煤矿报价信息以及近200条线路的运价信息',
  summary: 'Kalvora团队采集了近200家煤矿报价信息以及近200条线路的运价信息',
}

/** Lets the user choose between a friend and Moments; undefined if they cancel. */
export const chooseScene = () => showLayer<Scene | undefined>(ShareSheet, {}, undefined)

/**
 * Shares with a friend or on Moments, as the user chooses. Without a type, analytics don't record it. `whenChosen` is called
 * before sharing has ended.
 */
export async function showShareSheet(payload: SharePayload, type = '', whenChosen?: () => void): Promise<void> {
  const scene = await chooseScene()
  if (!scene)
    return
  const share = { ...payload, ...(type === 'quotation' && quotationTexts), scene, type }
  void (scene === 'WXSceneSession' && share.miniUrl ? sharePathToChat(share) : shareFun(share))
  whenChosen?.()
}

/** Shares the web page. */
export function shareFun(share: ChosenShare): Promise<void> {
  return sendShare({
    provider: 'weixin',
    scene: share.scene,
    type: 0,
    href: addQuery(share.href, { sharer_id: userId() ?? '' }),
    title: share.title,
    summary: share.summary && cutText(share.summary, maxShareSummaryLength),
  }, share.imageUrl, share.type, share, share.maxMaskTime)
}

/** Shares a card that opens the mini program. */
export function sharePathToChat(share: ChosenShare): Promise<void> {
  return sendShare(
    { provider: 'weixin', scene: 'WXSceneSession', type: 5, title: share.title, miniProgram: { ...sharedMiniProgram(share.miniUrl ?? ''), webUrl: share.href } },
    share.imageMiniUrl ?? share.imageUrl,
    share.type,
    share,
    share.maxMaskTime,
  )
}

/** What a card opens: a page of the mini program. */
export const sharedMiniProgram = (page: string): SharedMiniProgram =>
  ({ id: miniProgramId, path: miniProgramPath(page), type: 0, webUrl: shareCardFallbackUrl })

/**
 * Passes a request with its picture to WeChat. Analytics record a successful share by its type, with the record; without a type
 * they don't.
 */
export async function sendShare(request: ShareRequest, picture: string | undefined, type?: string, record?: object, maxMaskTime = 3000): Promise<void> {
  const unmask = startMask('分享中...')
  function endMask() {
    unmask()
    forget()
  }
  // WeChat reports no result if the user stays there, so "分享中..." also ends when the app is shown again.
  const forget = whenAppShown(endMask)
  setTimeout(endMask, maxMaskTime)
  try {
    const imageUrl = toShareImageUrl(await abortIfPageLeft(resolveWechatShareImage(picture, request)))
    const outcome = await phone.wechat?.share({ ...request, imageUrl })
    releaseFile(imageUrl)
    endMask()
    if (outcome === 'cancelled')
      return
    toast(outcome === 'done' ? '分享成功' : '分享失败')
    if (outcome === 'done' && type) {
      const to = request.scene === 'WXSceneSession' ? 'friend' : 'timeline'
      void sensorsTrack(`${type}_share_${to}`, { storage: JSON.stringify(record) }, { category: 'click' })
    }
  }
  catch (error) {
    endMask()
    if (!wasHandled(error))
      toast(isShareImageOverLimit(error) ? shareImageOverLimitText : '分享失败')
  }
}
