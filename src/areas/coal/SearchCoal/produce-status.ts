import type { CoalSourceEntity } from '@/api/records/coal-sources'

/** The states in which a mine or yard doesn't produce or sell. Those with a `word` are temporary. */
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

/** The word for a temporary stop, such as "停产" for "暂时停产". */
export const temporaryStop = ({ produce_status }: Produced): string | undefined =>
  Object.hasOwn(stops, produce_status ?? '') ? stops[produce_status!]!.word : undefined

/** "停产：2024.05.07" */
export function describeStop(source: Produced): string {
  const word = temporaryStop(source)
  return word ? `${word}：${(source.produce_status_time ?? '').replaceAll('-', '.')}` : ''
}
