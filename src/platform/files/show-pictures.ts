import { loadCode } from '../code'
import { PlatformError } from '../host'
import { showLayer } from '../layers'
import { topPage } from '../stack'

/**
 * Shows pictures on the whole screen. A tap or a back press closes them. Resolves once they are shown, or when the user has left
 * the page before that. `whenLongPressed` gets the index of a picture that is pressed long.
 */
export async function showPictures(urls: readonly string[], { start = 0, whenLongPressed }: { start?: number; whenLongPressed?(index: number): void } = {}): Promise<void> {
  const page = topPage.value
  const code = await loadCode(() => import('../shell/PictureViewer.vue')).catch(() => undefined)
  if (topPage.value !== page)
    return
  if (!code || !urls.length)
    throw new PlatformError('failed', '图片预览失败')
  void showLayer(code.default, { urls, start: urls[start] === undefined ? 0 : start, whenLongPressed }, undefined)
}
