import { pageStack, readAddress, readStored, whenNavigating } from '@/platform'
import { redactQuery } from '@/platform/analytics-filter'
import { sensorsTrack } from './useSensors'

let isInstalled = false
/** The query of the last navigation of kind "open", as JSON. */
let pageParams = 'null'

const pageId = (route = '') => route.replaceAll('/', '_')

/** Records an event on the current page, mostly a tap. Does nothing before `installSensorsClick` was called. */
export function sensorsClick(event: string, properties: object = {}): void {
  if (!isInstalled)
    return
  const pages = pageStack()
  const user = readStored('userInfo')
  void sensorsTrack(event, {
    page_id: pageId(pages.at(-1)?.route),
    page_params: pageParams,
    last_page_id: pageId(pages.at(-2)?.route),
    user_is_login: user?.user_id ? 1 : 0,
    bv_user_id: user?.user_id ?? null,
    ip_addr: '',
    addr: '',
    ...properties,
  })
}

/** Called by the home page during setup. From then on, `sensorsClick` records events. */
export function installSensorsClick(): void {
  isInstalled = true
  whenNavigating({
    before({ kind, address }) {
      if (kind !== 'open')
        return
      const { route, query } = readAddress(address)
      pageParams = address.includes('?') ? JSON.stringify(redactQuery(route, query)) : 'null'
    },
  })
}
