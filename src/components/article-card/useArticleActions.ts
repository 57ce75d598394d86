import { analystApi } from '@/api/analyst'
import type { AnalystArticle } from '@/api/records/analysts'
import { useRemoteToggle } from '@/composables/useRemoteToggle'
import { toast, withLoadingBar } from '@/platform'
import { ossBaseUrl } from '@/settings'
import { unwrapOkData } from '@/utils/request-guards'
import { showShareSheet } from '@/utils/share'
import type { ReactionKind } from './article'
import { hasReaction } from './article'

const readMark = (kind: ReactionKind) => async ({ id }: Pick<AnalystArticle, 'id'>) => hasReaction(unwrapOkData(await analystApi.getAnalystArticleById({ id })), kind)

const useArticleMarks = () => ({
  collect: useRemoteToggle({ on: analystApi.getCollectAnalystArticle, off: analystApi.getCancelAnalystArticle, isOn: readMark('collect'), texts: ['收藏成功', '已取消收藏'] }),
  like: useRemoteToggle({ on: analystApi.getThumbsAnalystArticle, off: analystApi.getCancelGiveAnalystArticle, isOn: readMark('like'), texts: ['点赞成功', '已取消点赞'] }),
})

/** Lets users collect, like and share an article. */
export function useArticleActions() {
  const marks = useArticleMarks()
  return {
    /** Collects or likes the article, or undoes it. Returns whether that has succeeded. */
    async toggle(article: AnalystArticle, kind: ReactionKind): Promise<boolean> {
      const { ok, msg } = await withLoadingBar(marks[kind]({ id: article.id }, !hasReaction(article, kind)))
      if (msg)
        toast(msg)
      return ok
    },
    /** `chosen` is called when the user has chosen where to share, `counted` when the back end has counted the share. */
    share: ({ id, article_cover, article_name = '', overview = '' }: AnalystArticle, { type, site, chosen, counted }: {
      type: string
      /** The address of the share site up to the route of the page. */
      site: string
      chosen?: () => void
      counted?: () => void
    }) =>
      showShareSheet({
        href: `${site}subPackages/package-two/analyst/detail?id=${id}`,
        imageUrl: article_cover && ossBaseUrl + article_cover,
        title: article_name,
        summary: overview,
      }, type, async () => {
        chosen?.()
        const answer = await analystApi.addShareNum({ id }).catch(() => undefined)
        if (answer?.ok)
          counted?.()
      }),
  }
}
