import { membershipApi } from '@/api/membership'
import { userId } from '@/composables/useUser'
import { abortIfSuperseded, scan, withLoadingBar } from '@/platform'
import { showToastText } from './notices'
import { navigateWithQuery } from './navigation'

/** Scans a gift card, and opens a page where the user can claim it, or one that says why not. */
export async function scanGiftCard(): Promise<void> {
  if (!userId())
    return showToastText('请先登录')
  const text = await scan().catch(() => '')
  if (text === undefined)
    return // the user closed the scanner, or left the page before it opened
  if (!text)
    return showToastText('扫码失败')
  const { ok, msg, data } = await abortIfSuperseded(withLoadingBar(membershipApi.selectGiftCardDetails({ id: text })))
  if (ok)
    await navigateWithQuery('/subPackages/package-two/scan/scan-success', { id: data.id, msg: msg || '礼品卡可以领取' })
  else
    await navigateWithQuery('/subPackages/package-two/scan/scan-fail', { msg: msg || '没有查到礼品卡,请稍后重新扫码' })
}
