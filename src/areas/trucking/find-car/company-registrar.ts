import type { BuyerCompanyRegistration } from '@/api/records/companies'
import type { UserInfo } from '@/api/records/user'
import type { ApiResponse, Id } from '@/api/types'
import type { StoreForm } from '@/components/registration/store-form'
import { storeToRegistration } from '@/components/registration/store-form'
import { firstProblem, FormError } from '@/platform/problems'

interface Steps {
  /** Creates the company. If the last response was lost, it first checks whether the company exists already. */
  create: (company: BuyerCompanyRegistration) => Promise<ApiResponse<{ id: Id }>>
  /** Makes a company the user's current one, on this phone as well. */
  switchTo: (company: Id) => Promise<ApiResponse<UserInfo>>
  readUser: () => Partial<UserInfo> | undefined
}

const findProblem = ({ company_name, realityAddress, detailAddress }: StoreForm, agreed: boolean) => firstProblem([
  [!agreed, '请阅读并同意Kalvora商家隐私政策'],
  [!company_name.trim(), '请输入企业（煤厂）名称', '企业（煤厂）名称'],
  [!realityAddress.trim(), '请选择实际经营地址', '经营地址'],
  [!detailAddress.trim(), '请输入详细地址', '详细地址'],
])

/**
 * Creates a company and makes it the user's current one. If only the second step fails, the next try doesn't create the company
 * again. It stops if another user has signed in meanwhile. The returned function gives true when this is done, and false while an
 * earlier call is still running.
 */
export function createCompanyRegistrar({ create, switchTo, readUser }: Steps) {
  let created: Id | undefined
  let owner = ''
  let busy = false

  const signedIn = () => String(readUser()?.id ?? '')
  function checkAccount() {
    if (signedIn() !== owner)
      throw new Error('登录账号已变更，请重新操作')
  }

  async function register(form: StoreForm) {
    const { ok, msg, data } = await create(storeToRegistration({ ...form, company_name: form.company_name.trim(), detailAddress: form.detailAddress.trim() }))
    if (!ok || !data?.id)
      throw new Error(msg || '企业创建失败，请重试')
    return data.id
  }

  return async (form: StoreForm, agreed: boolean): Promise<boolean> => {
    if (busy)
      return false
    const user = signedIn()
    if (!user)
      throw new Error('请先登录')
    if (user !== owner)
      [created, owner] = [undefined, user]
    const problem = findProblem(form, agreed)
    if (problem)
      throw new FormError(problem.message, problem.field)
    busy = true
    try {
      created ??= await register(form)
      checkAccount()
      const { ok, msg, data } = await switchTo(created)
      if (!ok || !data?.buyerCompany?.id)
        throw new Error(msg || '企业已创建，切换失败，请重试')
      created = undefined
      return true
    }
    finally {
      busy = false
    }
  }
}
