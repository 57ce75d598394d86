import { membershipApi } from '@/api/membership'
import { readStored, scan } from '@/platform'
import { showToastText } from './feedback'
import { navigateWithQuery } from './navigation'

/** Scans a gift card and shows what it is worth, or why it is worth nothing. */
export async function scanGiftCard(): Promise<void> {
  if (!readStored('userInfo')?.id)
    return showToastText('请先登录')
  const text = await scan().catch(() => '')
  if (text === undefined)
    return // the user closed the scanner
  if (!text)
    return showToastText('扫码失败')
  const { ok, msg, data } = await membershipApi.selectGiftCardDetails({ id: text })
  if (ok)
    await navigateWithQuery('/subPackages/package-two/scan/scan-success', { id: data.id, msg })
  else
    await navigateWithQuery('/subPackages/package-two/scan/scan-fail', { msg })
}
