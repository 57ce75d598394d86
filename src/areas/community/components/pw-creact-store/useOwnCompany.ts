import { ref } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import { readStored } from '@/platform'

/** For what only members with a company may do: `pw-creact-store` makes one on the spot while `isCreating`. */
export function useOwnCompany() {
  const isCreating = ref(false)
  return {
    isCreating,
    /** Whether the user has one now; else the way to it opens. */
    hasCompany(): boolean {
      const user = readStored('userInfo')
      if (!user?.id)
        void startQuickLogin()
      else if (!user.buyerCompany?.id)
        isCreating.value = true
      return Boolean(user?.buyerCompany?.id)
    },
  }
}
