import { ref } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { companyId, userId } from '@/composables/useUser'

/** For actions that need a company: while `isCreating`, `pw-creact-store` lets the user create one. */
export function useOwnCompany() {
  const isCreating = ref(false)
  return {
    isCreating,
    /** Whether the user has a company. If not, opens the login, or the form that creates one. */
    hasCompany(): boolean {
      if (!userId())
        void startQuickLogin()
      else if (!companyId())
        isCreating.value = true
      return Boolean(companyId())
    },
  }
}
