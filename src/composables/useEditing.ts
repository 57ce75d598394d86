import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import type { Fresh } from '@/api/service'
import type { ApiResponse, ResponseWithMessage } from '@/api/types'
import { withMask } from '@/platform'
import { beforeSending } from './before-sending'
import type { Sending } from './sending'
import { useSaving } from './useSaving'

interface Editing<Body, Data> extends Omit<Sending<Partial<Body>, Data, void>, 'send' | 'agree'> {
  /** The record as it is now, under the names that are sent. */
  read: () => Promise<Body>
  send: (body: Fresh<Body>) => Promise<ApiResponse<Data>>
  /** Where money moves: ends it unless the user agrees to what has changed, and gives the reading that they agreed to. */
  agree?: (changes: Partial<Body>) => Promise<Body>
  /** Fields that make sense only as one, as a town and its street: who changes one of them says them all. */
  together?: readonly (readonly (keyof Body)[])[]
}

export const applyToLatest = async <Body extends object>(read: () => Promise<Body>, changes: Partial<Body>) =>
  ({ ...await read(), ...changes }) as unknown as Fresh<Body>

/**
 * What a form says otherwise than when it was opened. What an earlier try has sent may have been saved although no answer came:
 * that is named again, also when it was taken back.
 */
export function changesOf<Body extends object>(
  opened: Partial<Body>,
  form: Partial<Body>,
  { sent = {}, together = [] }: { sent?: Partial<Body>; together?: readonly (readonly (keyof Body)[])[] } = {},
): Partial<Body> {
  const names = Object.keys(form) as (keyof Body)[]
  const changed = names.filter(name => name in sent || JSON.stringify(form[name]) !== JSON.stringify(opened[name]))
  const said = new Set([...changed, ...together.filter(group => group.some(name => changed.includes(name))).flat()])
  return Object.fromEntries([...said].map(name => [name, form[name]])) as Partial<Body>
}

/**
 * A form filled in with a record that others change, too: what the user hasn't touched shows it as it is by now. `opened` tells
 * what it would say untouched.
 *
 *   const { form, opened } = useRecordForm(() => record.value, plan => ({ price: plan?.price ?? '' }))
 */
export function useRecordForm<Shown, Form extends object>(
  shown: () => Shown | undefined,
  toForm: (record?: Shown) => Form,
  together?: readonly (readonly (keyof Form)[])[],
): { form: Ref<Form>; opened: () => Form } {
  const form = ref(toForm()) as Ref<Form>
  let opened = toForm()
  watch(shown, (record) => {
    if (!record)
      return
    Object.assign(form.value, changesOf(opened, toForm(record)), changesOf(opened, form.value, { together }))
    opened = toForm(record)
  }, { immediate: true })
  return { form, opened: () => opened }
}

/**
 * Saves what the user has changed in a record that others change, too: on top of the record as it is by then. Both sides are in
 * the words of the back end; `opened` is what the form would have sent untouched.
 *
 *   const save = useEditing({
 *     read: async () => unwrapOkData(await companyApi.read(id)),
 *     send: companyApi.save, // a `postWhole`
 *   })
 *   const { ok, msg } = await save(toBody(toForm(record.value)), toBody(form.value))
 */
export function useEditing<Body extends object, Data = unknown>(
  { read, send, agree = () => withMask('提交中', () => beforeSending(read())), together, ...sending }: Editing<Body, Data>,
): (opened: Partial<Body>, form: Partial<Body>) => Promise<ResponseWithMessage<Data>> {
  let sent: Partial<Body> = {}
  let whole: Fresh<Body>
  const save = useSaving({
    ...sending,
    read,
    agree: async (changes: Partial<Body>) => void (whole = await applyToLatest(() => agree(changes), changes)),
    send: () => send(whole),
  })
  return async (opened, form) => {
    sent = changesOf(opened, form, { sent, together })
    const answer = await save(sent)
    if (answer.ok)
      sent = {}
    return answer
  }
}
