import { quitApp } from './device'
import { layersTakeBackPress } from './layers'
import { goBack } from './pages'
import { pagesMove, stack, topPage } from './stack'

/** The phone's back key or gesture, the browser's back, the arrow of the system bar. */
export function pressBack(): void {
  if (layersTakeBackPress() || pagesMove.value)
    return
  const page = topPage.value
  for (const handler of page?.backPressed.toReversed() ?? []) {
    if (handler.run())
      return
  }
  if (page?.settings.tab !== undefined || page?.settings.quits || stack.value.length < 2)
    quitApp()
  else
    void goBack()
}

/** The history holds one spare entry: every step back is one back press and puts the spare entry back. */
export function followBrowserHistory(): void {
  const keepSpare = () => history.pushState({ spare: true }, '')
  if (!history.state?.spare)
    keepSpare()
  addEventListener('popstate', () => {
    if (history.state?.spare)
      return
    keepSpare()
    pressBack()
  })
}
