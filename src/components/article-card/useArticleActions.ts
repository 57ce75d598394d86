import { analystApi } from '@/api/analyst'
import type { AnalystArticle } from '@/api/records/analysts'
import { useBusy } from '@/composables/useBusy'
import { toast } from '@/platform'
import { ossBaseUrl, shareWebBase } from '@/settings'
import { showShareSheet } from '@/utils/share'
import type { MarkKind } from './article'
import { isMarked } from './article'

const operations = {
  collect: { add: analystApi.getCollectAnalystArticle, remove: analystApi.getCancelAnalystArticle },
  like: { add: analystApi.getThumbsAnalystArticle, remove: analystApi.getCancelGiveAnalystArticle },
}

/** What a reader does with an article. */
export function useArticleActions() {
  const { run } = useBusy()
  return {
    /** Collects or likes the article, or takes it back; true when the back end did so. */
    toggle: ({ id, ...article }: AnalystArticle, kind: MarkKind) => run(async () => {
      const { ok, msg } = await operations[kind][isMarked({ id, ...article }, kind) ? 'remove' : 'add']({ id })
      if (msg)
        toast(msg)
      return ok
    }),
    /** `counted` runs once a target was chosen and the back end has counted it. */
    share: ({ id, article_cover, article_name = '', overview = '' }: AnalystArticle, type: string, counted?: () => void) =>
      showShareSheet({
        href: `${shareWebBase}/#subPackages/package-two/analyst/detail?id=${id}`,
        imageUrl: ossBaseUrl + article_cover,
        title: article_name,
        summary: overview,
      }, type, async () => {
        const { ok } = await analystApi.addShareNum({ id })
        if (ok)
          counted?.()
      }),
  }
}
