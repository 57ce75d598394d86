import { ref } from 'vue'
import { buyerCompanyApi } from '@/api/buyer-company'
import type { CompanyForm } from './company-form'
import { readRegistered } from './company-form'
import { isOwner } from '@/utils/own-companies'

/** Fills the form with what is known of a company. Nobody completes what they don't see: `failure` says why there is nothing. */
export function useRegistered(form: CompanyForm, id: string) {
  const failure = ref('')
  const isComing = ref(Boolean(id))
  async function load() {
    failure.value = ''
    isComing.value = true
    const answer = await buyerCompanyApi.getRegisterInfoById({ id }).catch(() => undefined)
    isComing.value = false
    if (!answer?.ok || !answer.data)
      failure.value = answer?.msg || '企业（煤厂）信息没有加载出来'
    else if (!isOwner(answer.data))
      failure.value = '只有店主可以完善企业（煤厂）信息'
    else
      Object.assign(form, readRegistered(answer.data))
  }
  return { failure, isComing, load }
}
