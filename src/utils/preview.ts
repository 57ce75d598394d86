import { ask, chooseOne, download, openAppSettings, readDevice, releaseFile, saveToAlbum, showPictures, startMask, toast, wasRefused } from '@/platform'
import { topPage } from '@/platform/stack'
import { isHttpUrl } from './url'
import { navigateWithQuery } from './navigation'

export interface ImagePreview {
  /** The picture to begin with. */
  imagePath?: string
  imageUrls?: readonly string[]
  showSuccessToast?: boolean
  /** A long press offers to save the picture. */
  enableSave?: boolean
}

/** Shows pictures in full screen. They need full URLs. */
export async function openImagePreview({ imagePath, imageUrls = [], showSuccessToast = false, enableSave = true }: ImagePreview): Promise<void> {
  const wanted = imageUrls.length ? imageUrls : imagePath ? [imagePath] : []
  if (!wanted.length)
    return toast('请提供图片路径或图片列表')
  const urls = wanted.map(url => isHttpUrl(url) ? url : '')
  if (urls.includes(''))
    toast('图片路径错误')
  if (!urls.some(Boolean))
    return
  try {
    await showPictures(urls, {
      start: imagePath ? Math.max(0, wanted.indexOf(imagePath)) : 0,
      whenLongPressed: enableSave ? index => void offerToSave(urls[index]) : undefined,
    })
    if (showSuccessToast)
      toast('预览成功', { icon: 'success' })
  }
  catch (error) {
    console.warn('The pictures were not shown', error)
    toast('图片预览失败')
  }
}

/** Shows pictures in full screen, starting with `current`. On Android they get a page of their own. */
export async function previewPictures(imgs: readonly string[], current: string): Promise<void> {
  if (readDevice().os === 'android')
    await navigateWithQuery('/subPackages/mine-package/previewImage/previewImage', { current, imgs: JSON.stringify(imgs) })
  else
    await openImagePreview({ imageUrls: imgs, imagePath: current })
}

async function offerToSave(url?: string): Promise<void> {
  if (url && await chooseOne(['保存图片']))
    await saveImageToAlbum(url)
}

export async function saveImageToAlbum(url: string): Promise<void> {
  const page = topPage.value
  const endMask = startMask('保存中...', { blocks: false })
  try {
    const picture = await download(url).catch(() => undefined)
    if (!picture)
      return toast('下载图片失败')
    await saveToAlbum(picture.path)
    releaseFile(picture.path)
    toast('保存成功', { icon: 'success' })
  }
  catch (error) {
    endMask()
    if (!wasRefused(error))
      return toast('保存失败')
    const text = '需要相册权限才能保存图片，请在设置中开启'
    if (topPage.value !== page)
      toast(text)
    else if (await ask({ title: '提示', text, yes: '去设置' }) === 'yes')
      openAppSettings()
  }
  finally {
    endMask()
  }
}

export interface VideoPreview {
  videoPath?: string
  videoUrls?: readonly string[]
  showSuccessToast?: boolean
  autoplay?: boolean
}

/** Opens a video on a page of its own. It needs a full URL. */
export async function openVideoPreview({ videoPath, videoUrls = [], showSuccessToast = false, autoplay = true }: VideoPreview): Promise<void> {
  const src = videoPath || videoUrls[0]
  if (!src)
    return toast('请提供视频路径或视频列表')
  if (!isHttpUrl(src))
    return toast('视频路径错误')
  if (await navigateWithQuery('/subPackages/mine-package/video-preview/index', { src, autoplay }) && showSuccessToast)
    toast('视频预览成功', { icon: 'success' })
}
