import type { NewTransportOrder, TransportOrder } from '@/api/records/trucking'
import { transportOrderApi } from '@/api/transport-order'
import type { Id } from '@/api/types'
import { startQuickLogin } from '@/app/quick-login'
import { useCreating } from '@/composables/useCreating'
import { refetchUser, refetchUserIfRefused, useFormCompany, userId } from '@/composables/useUser'
import { abortIfPageLeft, openPage } from '@/platform'
import { pageRows } from '@/utils/page-rows'
import { ownRequests } from '@/components/truck-request/requests'

const openRegistration = () => openPage('/subPackages/mine-package/register/register?pageFrom=lookfor-car')

/**
 * Finds the company that needs trucks. Without a signed-in user it opens the login, and without a company the registration.
 * After either, users have to tap the button again.
 */
export function useRequestingCompany(register: () => unknown = openRegistration) {
  const readCompany = useFormCompany()
  return async (): Promise<Id | undefined> => {
    if (!userId())
      return void startQuickLogin()
    if (!readCompany())
      await abortIfPageLeft(refetchUser())
    const company = readCompany()
    if (!company)
      await register()
    return company
  }
}

/** Publishes a truck request. */
export const useRequestSending = (loading?: string) => useCreating({
  send: (request: NewTransportOrder) => refetchUserIfRefused(transportOrderApi.addTransportOrder(request)),
  newest: () => pageRows(transportOrderApi.getTransportOrderAndTraffic(ownRequests(1, 10, []))),
  keepAs: 'truck request',
  done: '发布成功',
  loading,
  again: ({ goods_name }: TransportOrder) => `您上次发布的“${goods_name}”已经成功。\n还要再发布一次吗？`,
})
