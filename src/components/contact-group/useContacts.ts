import { watch } from 'vue'
import { coalManagerApi } from '@/api/coal-manager'
import type { ContactGroup, SalesContact } from '@/api/records/contacts'
import { useRecord } from '@/blocks/records/useRecord'
import { sensorsTrack } from '@/analytics/useSensors'
import { usePage } from '@/platform'
import { callPhone, openMiniProgramPage } from '@/utils/phone'
import { unwrapOkData } from '@/utils/request-guards'
import { maskPhoneNumber } from '@/utils/text'
import { openImagePreview } from '@/utils/preview'

const everybody = ({ 粉煤销售, 块煤销售 = [], 物流调车 = [], 销售客服 = {} }: ContactGroup) =>
  [...粉煤销售 ? [粉煤销售] : [], ...块煤销售, ...物流调车, ...Object.values(销售客服)]

/**
 * The platform's sales and service staff, for pages that list them. Use `plainUrl` if the page of the same name in the mini program
 * doesn't decode the address of a picture: it is then passed on without encoding.
 */
export function useContacts({ plainUrl = false } = {}) {
  const { route, query } = usePage<'url'>()
  const contacts = useRecord(async () => unwrapOkData(await coalManagerApi.selectList2()), { refresh: false, mask: '加载中' })

  // Like the same page in the mini program, this page may be opened with the address of a contact's QR code. It has to belong to
  // one of the contacts, because a link could contain any picture.
  watch(() => contacts.value, (group = {}) => {
    if (query.url && everybody(group).some(({ url }) => url === query.url))
      void openImagePreview({ imagePath: query.url })
  }, { once: true })

  function call(phone?: string) {
    void sensorsTrack('telephone_ordering_page_call', { phone: maskPhoneNumber(phone) }, { category: 'click' })
    return callPhone(phone)
  }

  /** Opens the same page in the mini program. It shows the contact's QR code there, because WeChat can scan it. */
  function addInWechat({ url = '' }: SalesContact) {
    void sensorsTrack('telephone_ordering_page_wechat', { url }, { category: 'click' })
    return openMiniProgramPage(`/${route}?url=${plainUrl ? url : encodeURIComponent(url)}`)
  }

  return { contacts, call, addInWechat }
}
