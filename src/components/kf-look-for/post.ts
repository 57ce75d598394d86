import type { Post } from '@/api/records/community'
import { shorten } from '@/utils/text'

/** "1.2w" above ten thousand. */
export function postCountText(count: number | string | null | undefined): string {
  const number = Number(count) || 0
  return number > 10_000 ? `${(number / 10_000).toFixed(1)}w` : String(number)
}

/** Shortens titles with more than 30 characters to the first `keeps` characters and "...". */
export const cutTitle = (title = '', keeps = 29): string => shorten(title, 30, keeps)

export interface LabelTag { text: string; tone: 'offered' | 'wanted' | 'other' }

const tones: Record<string, LabelTag['tone']> = { 供煤: 'offered', 求煤: 'wanted' }

/**
 * The tag after a title. Posts that offer or seek coal have a coloured one, unless `lookNum`, the label of the whole list, says the
 * same. Any other label is grey, and only shown with `showsOthers`.
 */
export function labelTag({ article_type: text }: Post, lookNum: string, showsOthers: boolean): LabelTag | undefined {
  if (!text)
    return undefined
  const tone = tones[text]
  if (tone && text !== lookNum)
    return { text, tone }
  return showsOthers ? { text, tone: 'other' } : undefined
}

/** Leaves out collected posts that have been deleted. The list still continues as long as the back end's pages are full. */
export const withoutDeleted = (page: readonly { post?: Post }[], size: number) =>
  ({ rows: page.flatMap(({ post }) => post ?? []), more: page.length >= size })

/** Updates a displayed post when the user collects it, or undoes that. */
export function showCollected(post: Post, wanted: boolean): void {
  if (wanted === Boolean(post.giveALike))
    return
  post.giveALike = wanted ? {} : null
  post.praise_num = (Number(post.praise_num) || 0) + (wanted ? 1 : -1)
}
