import type { CoalSourceEntity } from '@/api/records/coal-sources'

/** What keeps a mine or yard from producing, with the word for it where the buyer is told since when. Any other state means that it works. */
const stops: Record<string, { word?: string }> = {
  倒采面: { word: '倒采面' },
  检修: { word: '检修' },
  暂时停产: { word: '停产' },
  长期停产: {},
  开采完毕: {},
  暂不对外销售: {},
}

type Produced = Pick<CoalSourceEntity, 'produce_status' | 'produce_status_time'>

export const isStopped = ({ produce_status }: Produced): boolean => Object.hasOwn(stops, produce_status ?? '')

/** The word for a stop that will end, such as "停产" for "暂时停产". */
export const passingStop = ({ produce_status }: Produced): string | undefined =>
  Object.hasOwn(stops, produce_status ?? '') ? stops[produce_status!]!.word : undefined

/** "停产：2024.05.07" */
export function describeStop(source: Produced): string {
  const word = passingStop(source)
  return word ? `${word}：${(source.produce_status_time ?? '').replaceAll('-', '.')}` : ''
}
