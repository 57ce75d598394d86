import type { AnalystArticle } from '@/api/records/analysts'

/** "1万+" from ten thousand on. */
export function countText(count: number | string | null | undefined): string {
  const number = Number(count) || 0
  return number >= 10_000 ? `${Math.round(number / 10_000)}万+` : String(number)
}

export type ReactionKind = 'collect' | 'like'

const fields = { collect: ['give_id', 'collect_num'], like: ['give_thumbs_id', 'give_num'] } as const

export const hasReaction = (article: AnalystArticle, kind: ReactionKind): boolean => Boolean(article[fields[kind][0]])

/** Updates a displayed article after the user has collected or liked it, or has undone that. */
export function setReaction(article: AnalystArticle, kind: ReactionKind, marker: string): void {
  const [mark, count] = fields[kind]
  article[mark] = marker
  article[count] = (Number(article[count]) || 0) + (marker ? 1 : -1)
}
