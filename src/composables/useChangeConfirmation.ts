import { watch } from 'vue'
import { abortIfPageLeft, ask, HandledError, withMask } from '@/platform'
import { withCommas } from '@/utils/format-money'
import { beforeSending } from './before-sending'

/**
 * A detail that the user agrees to, such as a price, as the page shows it. Each label may occur only once in a record; a plate
 * number alone isn't enough, since a truck may come twice.
 */
export interface Figure { label: string; text?: string; unit?: string }

const mostShown = 6

function changesOf(seen: readonly Figure[], now: readonly Figure[]): string[] {
  const [before, after] = [seen, now].map(figures => new Map(figures.map(({ label, text = '-', unit = '' }) => [label, text + unit])))
  const changed = [...new Set([...before!.keys(), ...after!.keys()])].filter(label => before!.get(label) !== after!.get(label))
  return changed.map(label => `${label}：${before!.get(label) ?? '-'} → ${after!.get(label) ?? '-'}`.replace(/¥\d+/g, withCommas))
}

/** Tells the user what has changed since `seen`, and throws unless they agree to it. */
export async function confirmChanges(seen: readonly Figure[], read: () => Promise<readonly Figure[]>): Promise<void> {
  const now = await abortIfPageLeft(withMask('正在核对', () => beforeSending(read())))
  const changes = changesOf(seen, now)
  if (!changes.length)
    return
  const told = changes.length > mostShown ? [...changes.slice(0, mostShown), `等${changes.length}处`] : changes
  if (await ask({ title: '内容有变化，请核对', text: told.join('\n'), yes: '仍要继续', no: '再看看' }) !== 'yes')
    throw new HandledError('The user looks again')
  await confirmChanges(now, read) // it may have changed again while the question was open
}

interface Terms<T> {
  /** What the page shows. */
  shown: () => T | undefined
  /** Loads the record as it is now. */
  read: () => Promise<T>
  figures: (record: T) => readonly Figure[]
}

/**
 * For figures that a user agrees to. If they have changed since the user first saw them (the page has loaded its data again, a
 * question was open, or a response got lost), the user is told once, and has to agree to the new ones.
 *
 *   const confirmChanges = useChangeConfirmation({
 *     shown: () => record.value,
 *     read: async () => unwrapOkData(await planApi.read({ id })),
 *     figures: plan => [priceRow('单价', plan.price), sumRow('冻结金额', plan.frozen)],
 *   })
 *   const confirm = useChanging({ confirmChanges, send: planApi.confirm, verify })
 */
export function useChangeConfirmation<T>({ shown, read, figures }: Terms<T>): () => Promise<T> {
  let seen: readonly Figure[] | undefined
  watch(shown, record => seen ??= record && figures(record), { immediate: true })
  return async () => {
    let now: T | undefined
    await confirmChanges(seen ?? [], async () => seen = figures(now = await read()))
    return now!
  }
}
