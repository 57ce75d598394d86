import { computed, shallowRef } from 'vue'
import { startQuickLogin } from '@/app/quick-login'
import type { FollowedStore, Shop } from '@/api/records/companies'
import { supplierApi } from '@/api/supplier'
import type { Id } from '@/api/types'
import { useBusy } from '@/composables/useBusy'
import { useChanging } from '@/composables/useChanging'
import { readStored, toast, whenOutdated } from '@/platform'

/** The shop's name, or the company's if the shop has none. */
export const shopName = ({ supplier, sellerCompanyManage }: Shop): string => sellerCompanyManage?.seller_name || supplier.supplier_name || ''

/** Whether the signed-in user follows a merchant's shop, and how to change that. */
export function useShopFollow(supplierId: Id) {
  const follows = shallowRef<FollowedStore[]>([])
  const isFollowed = computed(() => follows.value.length > 0)

  async function find(): Promise<FollowedStore[]> {
    const user = readStored('userInfo')
    if (!user?.id)
      return []
    const { ok, data } = await supplierApi.selectBuyerFollowMerchantsSellerCompany({ seller_supplier_id: supplierId, buyer_user_id: user.user_id })
    return ok ? data ?? [] : follows.value
  }
  const read = async () => void (follows.value = await find())
  void read()
  whenOutdated(() => void read().catch(() => {})) // also runs after a follow, which has worked even if this fails

  const { run } = useBusy()
  const sendFollow = useChanging({ send: supplierApi.insertBuyerFollowMerchants, verify: async () => (await find()).length > 0, done: '关注成功' })
  const sendUnfollow = useChanging({ send: supplierApi.delBuyerFollowMerchants, verify: async () => !(await find()).length, done: '已取消关注' })

  const change = ({ supplier, sellerCompanyManage: seller }: Shop) => run(async () => {
    const user = readStored('userInfo')
    if (!user?.id)
      return startQuickLogin()
    const [follow] = follows.value
    const { ok, msg } = follow
      ? await sendUnfollow({ id: follow.id })
      : await sendFollow({
          buyer_user_id: user.user_id,
          buyer_current_company_id: user.buyerCompany?.id,
          buyer_current_company_name: user.buyerCompany?.company_name,
          seller_supplier_id: supplier.id,
          seller_company_name: shopName({ supplier, sellerCompanyManage: seller }),
          seller_company_icon: seller?.seller_icon,
          seller_label: seller?.seller_label,
        })
    if (!ok)
      return toast(msg)
    await read().catch(() => {}) // the change itself has worked, and the state will be loaded again
    toast(follow ? '已取消关注' : '关注成功', { icon: 'success' })
  })

  return { isFollowed, change }
}
