import { ref } from 'vue'
import { communityApi } from '@/api/community'
import { keywordFilter, newestFirst } from '@/api/query'
import type { Post } from '@/api/records/community'
import type { FilterEntry, PageResult } from '@/api/types'
import { usePagingList } from '@/blocks/lists/usePagingList'
import { whenEvent, withLoadingBar } from '@/platform'

export type Feed = '精选' | '关注'
export const allLabels = '最新发布'

/** The feed waits no longer than this for the rejected posts, in ms. */
const timeout = 2000

/**
 * The two feeds of the community, in one list: recommended posts, which can be filtered by label, and posts of the people whom
 * the user follows. The user's own rejected posts are shown above the recommended ones.
 */
export function useFeeds(readRejected: () => Promise<void>) {
  const feed = ref<Feed>('精选')
  const label = ref(allLabels)
  const searched = ref('')

  const filters = (): FilterEntry[] => [
    { field: 'ai_audit', value: '通过' },
    { field: 'deleted', value: 0 },
    ...keywordFilter(searched.value, ['content', 'title']),
  ]

  function readFollowed(page: number, size: number): Promise<PageResult<Post>> {
    const answer = communityApi.getPostList({ page, size, param: filters(), sort: newestFirst })
    return posts.step === 'reload' ? withLoadingBar(answer, '获取中...') : answer // no loading bar for refreshes and further pages
  }

  const posts = usePagingList<Post>(async (page, size) => {
    if (feed.value === '关注')
      return readFollowed(page, size)
    // The rejected posts are shown above the feed, and would push it down if they were loaded later.
    const hasRejected = page === 1 && Promise.race([readRejected().catch(() => {}), new Promise(resolve => setTimeout(resolve, timeout))])
    const answer = await communityApi.getAListOfRecommendations({
      page,
      size,
      param: [...filters(), ...label.value === allLabels ? [] : [{ field: 'article_type', value: label.value }]],
      sort: [{ field: 'top_up', order: 'DESC' }, ...newestFirst],
    })
    await hasRejected
    return answer
  })

  whenEvent('postDeleted', (id) => {
    const index = posts.rows.findIndex(post => String(post.id) === String(id))
    if (index >= 0)
      posts.rows.splice(index, 1)
  })

  /** Reloads the list from the top. The previous search is cleared. */
  function choose({ words = '', ...chosen }: { feed?: Feed; label?: string; words?: string }): void {
    feed.value = chosen.feed ?? feed.value
    label.value = chosen.label ?? label.value
    searched.value = words.trim()
    void posts.reload({ clear: true, toTop: true })
  }

  return { feed, label, searched, posts, choose }
}
