import type { MaybeRefOrGetter } from 'vue'
import { computed, toValue } from 'vue'
import type { CoalSourceEntity } from '@/api/records/coal-sources'
import { useUser } from '@/composables/useUser'
import type { ShareRequest } from '@/platform'
import { toast } from '@/platform'
import { miniProgramId, ossBaseUrl } from '@/settings'
import { buildCoalSourceSharePayload, showShareSheet } from '@/utils/share'

interface Options {
  /** The kind of source, such as "煤矿" or "mine". */
  type: MaybeRefOrGetter<string>
  /** Undefined until it is loaded. */
  entity?: MaybeRefOrGetter<CoalSourceEntity | undefined>
  /** "true" if the links identify the mine or yard by the id that its goods refer to. */
  search?: MaybeRefOrGetter<string | undefined>
}

/** A second tap within this time (in ms) is ignored. */
const doubleTapTime = 800

/** Shares a coal source or, if its type is unknown, the page for finding coal sources. */
export function useCoalSourceShare({ type, entity, search }: Options) {
  const user = useUser()
  const payloadOf = (kind: string, source?: CoalSourceEntity, way = toValue(search)) =>
    buildCoalSourceSharePayload(kind, source, { userId: user.value?.id, search: way, ossHost: ossBaseUrl })

  const sharePayload = computed(() => payloadOf(toValue(type), toValue(entity)))

  let lastTap = -Infinity
  async function triggerShare() {
    if (performance.now() - lastTap < doubleTapTime)
      return
    lastTap = performance.now()
    const source = toValue(entity)
    const { title, summary, imageUrl, href, miniUrl, type: name, entityType } = sharePayload.value
    if (entityType !== 'index' && !(source?.id || source?.station_name || source?.name))
      return toast('正在加载中，请稍候')
    await showShareSheet({ title, summary, imageUrl, href, miniUrl }, name)
  }

  /** The card with which the map page shares the place of a source. */
  function buildLocationShareParam(source = toValue(entity), kind = toValue(type)): Extract<ShareRequest, { type: 5 }> {
    const { title, imageUrl, miniUrl, href } = payloadOf(kind, source, 'false')
    return {
      provider: 'weixin',
      scene: 'WXSceneSession',
      type: 5,
      imageUrl,
      title,
      miniProgram: { id: miniProgramId, path: encodeURIComponent(miniUrl), type: 0, webUrl: href },
    }
  }

  return { sharePayload, triggerShare, buildLocationShareParam }
}
