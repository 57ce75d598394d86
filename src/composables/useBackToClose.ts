import { whenBackPressed } from '@/platform'

/** A back press closes what is open over the page before it leaves the page. */
export function useBackToClose(isOpen: () => boolean, close: () => void): void {
  whenBackPressed(() => {
    const wasOpen = isOpen()
    if (wasOpen)
      close()
    return wasOpen
  })
}
