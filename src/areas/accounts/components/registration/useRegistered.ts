import { ref, shallowRef } from 'vue'
import { buyerCompanyApi } from '@/api/buyer-company'
import type { CompanyForm } from './company-form'
import { readRegistered } from './company-form'
import { goBackOrHome } from '@/utils/navigation'
import { isOwner } from '@/utils/own-companies'

/**
 * Fills the form with the data of a registered company. If it can't be loaded, or the user isn't the owner, `failure` replaces
 * the form: it holds the reason and a button.
 */
export function useRegistered(form: CompanyForm, id: string) {
  const failure = shallowRef<{ text: string; actionText: string; go: () => Promise<void> }>()
  const isLoading = ref(Boolean(id))
  /** The form as it was loaded, without the user's changes. */
  const opened = shallowRef<CompanyForm>()
  async function load() {
    failure.value = undefined
    isLoading.value = true
    const answer = await buyerCompanyApi.getRegisterInfoById({ id }).catch(() => undefined)
    isLoading.value = false
    if (!answer?.ok || !answer.data)
      return void (failure.value = { text: answer?.msg || '企业（煤厂）信息没有加载出来', actionText: '重新加载', go: load })
    if (!isOwner(answer.data))
      return void (failure.value = { text: '只有店主可以完善企业（煤厂）信息', actionText: '返回', go: goBackOrHome })
    opened.value = readRegistered(answer.data)
    Object.assign(form, readRegistered(answer.data))
  }
  return { failure, isLoading, load, opened }
}
