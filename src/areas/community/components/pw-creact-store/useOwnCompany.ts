import { ref } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { companyId, userId } from '@/composables/useUser'

/** For what only members with a company may do: `pw-creact-store` makes one on the spot while `isCreating`. */
export function useOwnCompany() {
  const isCreating = ref(false)
  return {
    isCreating,
    /** Whether the user has one now; else the way to it opens. */
    hasCompany(): boolean {
      if (!userId())
        void startQuickLogin()
      else if (!companyId())
        isCreating.value = true
      return Boolean(companyId())
    },
  }
}
