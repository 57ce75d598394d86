import { shallowRef } from 'vue'
import { coalManagerApi } from '@/api/coal-manager'
import type { ContactGroup, SalesContact } from '@/api/records/contacts'
import { sensorsTrack } from '@/analytics/useSensors'
import { showReading, toast, usePage } from '@/platform'
import { callPhone, openMiniProgramPage } from '@/utils/phone'
import { maskPhoneNumber } from '@/utils/text'
import { openImagePreview } from '@/utils/preview'

const everybody = ({ 粉煤销售, 块煤销售 = [], 物流调车 = [], 销售客服 = {} }: ContactGroup) =>
  [...粉煤销售 ? [粉煤销售] : [], ...块煤销售, ...物流调车, ...Object.values(销售客服)]

/** The platform's sales and service people, for a page that lists them. `plainUrl`: its mini program reads a picture's address as it is. */
export function useContacts({ plainUrl = false } = {}) {
  const { route, query } = usePage<'url'>()
  /** Nothing until they have come. */
  const contacts = shallowRef<ContactGroup>()
  const hasFailed = shallowRef(false)

  async function load() {
    hasFailed.value = false
    const { ok, msg, data } = await showReading(coalManagerApi.selectList2()).catch((error) => {
      hasFailed.value = true
      throw error
    })
    if (!ok) {
      hasFailed.value = true
      return toast(msg)
    }
    contacts.value = data ?? {}
    // The mini program's copy of the page is opened with a contact's code; a link could name any picture.
    if (query.url && everybody(contacts.value).some(({ url }) => url === query.url))
      await openImagePreview({ imagePath: query.url })
  }

  function call(phone?: string) {
    void sensorsTrack('telephone_ordering_page_call', { phone: maskPhoneNumber(phone) }, { category: 'click' })
    return callPhone(phone)
  }

  /** The page of the same name in the mini program shows the code, which only WeChat can read from a picture. */
  function addInWechat({ url = '' }: SalesContact) {
    void sensorsTrack('telephone_ordering_page_wechat', { url }, { category: 'click' })
    return openMiniProgramPage(`/${route}?url=${plainUrl ? url : encodeURIComponent(url)}`)
  }

  return { contacts, hasFailed, load, call, addInWechat }
}
