import { companyManageApi } from '@/api/company-manage'
import { companyId } from '@/composables/useUser'
import { abortIfPageLeft, dial, phone, whenAppShown, withLoadingBar } from '@/platform'
import { miniProgramId, serviceHotline } from '@/settings'
import { premissionCheck } from './permission'

export async function callPhone(number: string | number | null | undefined): Promise<void> {
  if (number && await premissionCheck('CALL_PHONE') === 1)
    await dial(String(number)).catch(error => console.warn('The call did not begin', error))
}

/** Calls the manager of the user's region, or the hotline if there is none. */
export async function callRegionManager(): Promise<void> {
  const company = companyId()
  if (!company)
    return callPhone(serviceHotline)
  const { ok, data } = await abortIfPageLeft(withLoadingBar(companyManageApi.getRegionManager({ im_buyer_company_id: company })))
  await callPhone((ok && data?.[0]?.phone) || serviceHotline)
}

/** The path that opens a page of the company's own WeChat mini program. */
export const miniProgramPath = (page: string): string => `/pages/index/index?goto=${encodeURIComponent(page)}`

/** Resolves when WeChat reports a result, or when the user is back without one. False if it didn't open, as on a phone without WeChat. */
export async function openMiniProgramPage(path: string): Promise<boolean> {
  if (!phone.wechat)
    return false
  const isBack = new Promise<void>((resolve) => {
    const stop = whenAppShown(() => {
      stop()
      setTimeout(resolve) // WeChat's own result takes precedence
    })
  })
  try {
    await Promise.race([isBack, phone.wechat.openMiniProgram({ id: miniProgramId, path: miniProgramPath(path), type: 0 })])
    return true
  }
  catch (error) {
    console.warn('The mini program did not open', error)
    return false
  }
}

export const openAdvisoryGroupMiniProgram = (): Promise<boolean> => openMiniProgramPage('/subPackages/package-two/advisory-group/advisory-group')
