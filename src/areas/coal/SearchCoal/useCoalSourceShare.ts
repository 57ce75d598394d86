import type { MaybeRefOrGetter } from 'vue'
import { computed, toValue } from 'vue'
import type { CoalSourceEntity } from '@/api/records/coal-sources'
import { useUser } from '@/composables/useUser'
import type { ShareRequest } from '@/platform'
import { toast } from '@/platform'
import { miniProgramId, ossBaseUrl } from '@/settings'
import { buildCoalSourceSharePayload, showShareSheet } from '@/utils/share'

interface Options {
  /** The kind, by its word or its key. */
  type: MaybeRefOrGetter<string>
  /** Nothing until it has come. */
  entity?: MaybeRefOrGetter<CoalSourceEntity | undefined>
  /** "true" when the id in the links is that of a mine or yard under its goods. */
  search?: MaybeRefOrGetter<string | undefined>
}

/** A second tap within this time is one with the first. */
const tapLength = 800

/** Shares a coal source, or with the type "index" the search for them. */
export function useCoalSourceShare({ type, entity, search }: Options) {
  const user = useUser()
  const payloadOf = (kind: string, source?: CoalSourceEntity, way = toValue(search)) =>
    buildCoalSourceSharePayload(kind, source, { userId: user.value?.id, search: way, ossHost: ossBaseUrl })

  const sharePayload = computed(() => payloadOf(toValue(type), toValue(entity)))

  let lastTap = -Infinity
  async function triggerShare() {
    if (performance.now() - lastTap < tapLength)
      return
    lastTap = performance.now()
    const source = toValue(entity)
    const { title, summary, imageUrl, href, miniUrl, type: name, entityType } = sharePayload.value
    if (entityType !== 'index' && !(source?.id || source?.station_name || source?.name))
      return toast('正在加载中，请稍候')
    await showShareSheet({ title, summary, imageUrl, href, miniUrl }, name)
  }

  /** The card by which the map's page shares a place. */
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
