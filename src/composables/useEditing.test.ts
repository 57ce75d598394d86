import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { RequestError } from '@/api/request-transport'
import { changesOf, useEditing, useRecordForm } from './useEditing'

vi.mock('@/platform', () => ({
  pageStack: () => [],
  signedInUser: () => '1',
  readStored: () => undefined,
  toast: () => {},
  toastAndStop: (text: string) => {
    throw new Error(text)
  },
  HandledError: class extends Error { handled = true },
  abortIfPageLeft: (work: unknown) => work,
  withMask: (_: string, work: () => unknown) => work(),
}))

interface Address { name: string; phone: string; town: string; street: string; photos: string[] }
const opened: Address = { name: '周启明', phone: '13800000003', town: '曹妃甸', street: '钢厂东路12号', photos: ['gate.jpg'] }

let stored: Address
let answers: boolean
const edit = () => useEditing({
  read: async () => ({ ...stored }),
  send: async (address) => {
    stored = address
    if (!answers)
      throw new RequestError('', 504)
    return { ok: true, data: null }
  },
  together: [['town', 'street']],
  done: '修改成功',
})
beforeEach(() => {
  stored = opened
  answers = true
})

it('finds what was changed, with the other fields of the same group', () => {
  const change = (form: Partial<Address>, sent?: Partial<Address>) => changesOf(opened, { ...opened, ...form }, { sent, together: [['town', 'street']] })
  expect(change({ photos: ['gate.jpg'] })).toEqual({})
  expect(change({ phone: '13900000000', photos: [] })).toEqual({ phone: '13900000000', photos: [] })
  expect(change({ street: '港池路3号' })).toEqual({ town: '曹妃甸', street: '港池路3号' })
  expect(change({}, { phone: '13900000000' }), 'sent by an attempt without a response, and changed back').toEqual({ phone: '13800000003' })
})

it('keeps what another phone has changed since the form was opened, also when its own response gets lost', async () => {
  const save = edit()
  stored = { ...opened, phone: '13900000000' }
  expect(await save(opened, { ...opened, name: '周师傅' })).toMatchObject({ ok: true, msg: '修改成功' })
  expect(stored).toEqual({ ...opened, phone: '13900000000', name: '周师傅' })

  answers = false
  stored = { ...stored, photos: [] }
  expect(await save(opened, { ...opened, name: '周经理' })).toMatchObject({ ok: true, msg: '修改成功' })
  expect(stored).toEqual({ ...opened, phone: '13900000000', name: '周经理', photos: [] })
})

it('shows in a form what others change, except in fields that the user has touched', async () => {
  const record = shallowRef<Partial<Address>>()
  const { form, opened: untouched } = useRecordForm(() => record.value, ({ name = '', phone = '', town = '', street = '' }: Partial<Address> = {}) => ({ name, phone, town, street }), [['town', 'street']])
  const { photos, ...first } = opened
  record.value = opened
  await nextTick()
  expect([form.value, untouched()]).toEqual([first, first])

  Object.assign(form.value, { name: '周师傅', street: '港池路3号' })
  const news = { ...first, name: '周经理', phone: '13900000000', town: '京唐港' }
  record.value = news
  await nextTick()
  expect(form.value).toEqual({ name: '周师傅', phone: '13900000000', town: '曹妃甸', street: '港池路3号' })
  expect(untouched()).toEqual(news)
})
