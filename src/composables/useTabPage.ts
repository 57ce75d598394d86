import { trackButton } from '@/analytics/trackButton'
import { emit, setTabBar, whenShown, whenTabTapped } from '@/platform'

declare module '@/platform/events' {
  interface AppEvents {
    /** A page of the tab bar is shown: the community page closes its question about the certification. */
    'look-for-close': void
  }
}

/** What the pages of the tab bar have in common. A tap on the tab is recorded under `event`. */
export function useTabPage(event: string): void {
  whenShown(() => {
    emit('look-for-close')
    setTabBar({ background: '#fafafa' })
  })
  whenTabTapped(() => void trackButton(event))
}
