import { ref } from 'vue'
import { freightNetworkApi } from '@/api/freight-network'
import type { LogisticsContractDetails } from '@/api/records/freight-network'
import type { ZurParty } from '@/api/records/trucking'
import type { ApiResponse } from '@/api/types'
import { companyId } from '@/composables/useUser'
import { abortIfPageLeft, abortIfSuperseded, chooseOne, withLoadingBar, withMask } from '@/platform'
import { truckServicePhones } from '@/settings'
import { isLoggedIn } from '@/utils/navigation'
import { callPhone } from '@/utils/phone'
import { unwrapOkData } from '@/utils/request-guards'
import { buildShipperEnterprise } from '@/utils/trucking'

const notRead = '获取货主企业资料失败，请重试'

/** Reads whether the company is a shipper on the carriers' platform, and phones customer service. */
export function useShipper() {
  /** Stored with the company for which it was read, since the user may switch to another one. */
  let known: { company: string; party: ZurParty } | undefined
  const phones = ref<readonly string[]>([])

  async function read(withWallet: boolean): Promise<ApiResponse<LogisticsContractDetails | undefined>> {
    const answer = await freightNetworkApi.getContractDetailsV2(withWallet)
    if (answer.ok)
      phones.value = answer.data?.contactList?.length ? answer.data.contactList : truckServicePhones
    return answer
  }

  const keep = (company: string, details?: LogisticsContractDetails) =>
    (known = { company, party: buildShipperEnterprise(details?.customer) }).party

  return {
    /** Whether the company is a shipper. Throws if that can't be read. */
    async check(): Promise<boolean> {
      const company = String(companyId())
      const data = unwrapOkData(await abortIfPageLeft(withLoadingBar(read(false), '加载中...')), notRead)
      if (!['货主', '2'].includes(String(data.customer?.type)))
        return false
      keep(company, data)
      return true
    },
    /** The enterprise in whose name loads are published. Throws if it can't be read. */
    async party(): Promise<ZurParty> {
      const company = String(companyId())
      if (known?.company === company)
        return known.party
      return keep(company, unwrapOkData(await withMask('加载中...', () => read(false)), notRead))
    },
    forget: () => void (known = undefined),
    async call(): Promise<void> {
      if (!phones.value.length && !isLoggedIn())
        phones.value = truckServicePhones
      if (!phones.value.length)
        unwrapOkData(await abortIfSuperseded(withLoadingBar(read(true), '加载中...')), '获取客服电话失败')
      await callPhone(await chooseOne(phones.value))
    },
  }
}
