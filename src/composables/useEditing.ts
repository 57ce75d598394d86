import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import type { Fresh } from '@/api/service'
import type { ApiResponse, ResponseWithMessage } from '@/api/types'
import { withMask } from '@/platform'
import { beforeSending } from './before-sending'
import type { Sending } from './sending'
import { useSaving } from './useSaving'

interface Editing<Body, Data> extends Omit<Sending<Partial<Body>, Data, void>, 'send' | 'confirmChanges'> {
  /** Loads the record as it is now, with the field names that are sent. */
  read: () => Promise<Body>
  send: (body: Fresh<Body>) => Promise<ApiResponse<Data>>
  /**
   * Where money is involved: throws unless the user agrees to what others have changed, and returns the record that the user has
   * agreed to.
   */
  confirmChanges?: (changes: Partial<Body>) => Promise<Body>
  /** Groups of fields that belong together, such as a town and its street: if the user changes one, all come from the form. */
  together?: readonly (readonly (keyof Body)[])[]
}

export const applyToLatest = async <Body extends object>(read: () => Promise<Body>, changes: Partial<Body>) =>
  ({ ...await read(), ...changes }) as unknown as Fresh<Body>

/**
 * The fields of a form that differ from when it was opened. An earlier attempt without a response may have been saved, so the
 * fields that it has `sent` are always included, even if they were changed back.
 */
export function changesOf<Body extends object>(
  opened: Partial<Body>,
  form: Partial<Body>,
  { sent = {}, together = [] }: { sent?: Partial<Body>; together?: readonly (readonly (keyof Body)[])[] } = {},
): Partial<Body> {
  const names = Object.keys(form) as (keyof Body)[]
  const changed = names.filter(name => name in sent || JSON.stringify(form[name]) !== JSON.stringify(opened[name]))
  const fieldsToSend = new Set([...changed, ...together.filter(group => group.some(name => changed.includes(name))).flat()])
  return Object.fromEntries([...fieldsToSend].map(name => [name, form[name]])) as Partial<Body>
}

/**
 * A form for a record that others may change, too. Fields that the user hasn't touched are updated with the record. `opened`
 * returns the form as it would be if the user had touched nothing.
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
 * Saves the user's changes to a record that others may change, too. They are applied to the record as it is by then. `opened` and
 * `form` have the field names of the back end; `opened` is what the form would send if the user had touched nothing.
 *
 *   const save = useEditing({
 *     read: async () => unwrapOkData(await companyApi.read(id)),
 *     send: companyApi.save, // a `postWhole`
 *   })
 *   const { ok, msg } = await save(toBody(toForm(record.value)), toBody(form.value))
 */
export function useEditing<Body extends object, Data = unknown>(
  { read, send, confirmChanges = () => withMask('提交中', () => beforeSending(read())), together, ...sending }: Editing<Body, Data>,
): (opened: Partial<Body>, form: Partial<Body>) => Promise<ResponseWithMessage<Data>> {
  let sent: Partial<Body> = {}
  let whole: Fresh<Body>
  const save = useSaving({
    ...sending,
    read,
    confirmChanges: async (changes: Partial<Body>) => void (whole = await applyToLatest(() => confirmChanges(changes), changes)),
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
