import { openPage, readStored, removeStored, useTimers, whenEvent, whenShown } from '@/platform'
import { addQuery } from '@/utils/url'

/** Opens the dialog for an upgrade that the start-up has found, as soon as it is found or the page is shown, but only once. */
export function useUpdateDialog(): void {
  const { after } = useTimers()
  let lastKey = ''

  function openDialog() {
    const edition = readStored('startupPendingUpgrade')
    const key = edition && String(edition.edition_number || edition.edition_url || 'startup-upgrade')
    if (!key || key === lastKey)
      return
    lastKey = key
    removeStored('startupPendingUpgrade')
    after(250, () => void openPage(addQuery('components/hot-update-pw/index', { obj: edition })))
  }
  whenEvent('startupUpgradeReady', openDialog)
  whenShown(openDialog)
}
