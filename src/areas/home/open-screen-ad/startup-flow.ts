import { nextTick, ref } from 'vue'
import { hasPrivacyConsent } from '@/app/startup/consent'
import { followVersionCheck, handOverStartup } from '@/app/startup/gate'
import { prefetchHome, waitForGoods } from '@/app/startup/home-prefetch'
import { forgetOpenScreenAdAsset, openScreenAdImagePath, readOpenScreenAdConfig } from '@/app/startup/poster'
import { validateStartupTarget } from '@/app/startup/target'
import type { VersionResult } from '@/app/startup/version'
import { checkForUpdate } from '@/app/startup/version'
import { emit, quitApp, readStored, useTimers, whenEvent, writeStored } from '@/platform'

/**
 * What the start-up page shows, from the launch until the first real page replaces it:
 *
 *   poster, no consent needed       poster → over
 *   poster, consent needed          poster → fading → consent → waiting
 *   no poster, no consent needed    waiting
 *   no poster, consent needed       consent → waiting
 *
 * The poster ends after 3 seconds, with a tap on 跳过 or on a poster that has a link, when its picture fails to load, or when a
 * link or push message requests a page. If the user refuses consent, the app quits.
 */
type Stage = 'poster' | 'fading' | 'consent' | 'waiting' | 'over'

const posterSeconds = 3
const fadeTime = 250

export function useStartupFlow() {
  const timers = useTimers()
  const poster = ref(readOpenScreenAdConfig())
  const picture = ref(openScreenAdImagePath(poster.value))
  const stage = ref<Stage>(firstStage())
  const beganWithPoster = stage.value === 'poster'

  function firstStage(): Stage {
    if (readStored('startupAdEligible') && !readStored('startupPendingTarget'))
      return 'poster'
    return hasPrivacyConsent() ? 'waiting' : 'consent'
  }

  let check: Promise<VersionResult> | undefined

  /**
   * Starts the version check and the requests for the home page, as far as they are still needed. If possible, this happens
   * while the poster is shown.
   */
  function prepare() {
    if (check)
      return check
    emit('ensureStartupServices', () => {})
    prefetchHome()
    check = checkForUpdate()
    return check
  }

  /** Doesn't wait for the version check, whose result is handled later. */
  function enterApp() {
    void followVersionCheck(prepare())
    void waitForGoods().then(handOverStartup)
  }

  function endPoster(target?: string) {
    if (stage.value !== 'poster')
      return
    if (target)
      writeStored('startupPendingTarget', validateStartupTarget(target))
    if (hasPrivacyConsent()) {
      stage.value = 'over'
      return enterApp()
    }
    stage.value = 'fading'
    timers.after(fadeTime, () => stage.value = 'consent')
  }

  function dropPicture() {
    forgetOpenScreenAdAsset()
    endPoster()
  }

  function tapPoster() {
    if (poster.value?.net_path)
      endPoster(poster.value.net_path)
  }

  function agree() {
    writeStored('iosModel', true)
    stage.value = 'waiting'
    enterApp()
  }

  whenEvent('openScreenAdAssetUpdated', ({ config, assetPath }) => {
    if (stage.value === 'poster') {
      poster.value = config
      picture.value = assetPath
    }
  })
  whenEvent('startupDirectTargetReceived', () => endPoster())

  if (stage.value === 'waiting') {
    enterApp()
  }
  else if (stage.value === 'poster') {
    if (hasPrivacyConsent())
      void prepare()
    timers.after(posterSeconds * 1000, () => void nextTick(() => timers.after(50, endPoster)))
  }

  return { stage, beganWithPoster, picture, tapPoster, dropPicture, endPoster, agree, refuse: quitApp }
}
