import { expect, it } from 'vitest'
import { redactQuery, withoutSecrets } from './analytics-filter'

const encoded = (value: unknown) => encodeURIComponent(JSON.stringify(value))

it.each<[string, unknown, unknown]>([
  ['secrets by their names', { token: 'abc', access_token: 'x', payPassword: '1', sms_code: '1234', captcha_id: 'k' }, { token: '', access_token: '', payPassword: '', sms_code: '', captcha_id: '' }],
  ['a typed code, but no error code', { code: '4711', response: { code: 30002 } }, { code: '', response: { code: 30002 } }],
  ['phone numbers wherever they stand', { tel: 13812345678, note: '请联系+86 138-1234-5678张先生', phone: '0477-8123456' }, { tel: '', note: '请联系张先生', phone: '' }],
  ['several numbers in a row', { text: '13812345678,13912345678 11010519491231002X/110105194912310038' }, { text: ', /' }],
  ['nothing of a masked phone number', { phone_number: '138****5678', has_phone: true }, { phone_number: '138****5678', has_phone: true }],
  ['identity numbers', { text: '证件11010519491231002X', legal_person_id_card: '无' }, { text: '证件', legal_person_id_card: '' }],
  ['nested records and lists', { list: [{ user: { token: 'abc', id: 7 } }] }, { list: [{ user: { token: '', id: 7 } }] }],
  ['JSON texts, also inside each other', { storage: JSON.stringify({ id: 1, inner: JSON.stringify({ token: 'abc' }) }) }, { storage: JSON.stringify({ id: 1, inner: JSON.stringify({ token: '' }) }) }],
  ['a JSON text that was cut off', { text: '{"token":"abc","name":"a' }, { text: '{"token":"","name":"a' }],
  ['drivers and plate numbers', { note: '蒙K12345正在装车', driver_name: '张三', vehicle_plate_num: '挂车', template_id: '7' }, { note: '正在装车', driver_name: '', vehicle_plate_num: '', template_id: '7' }],
  ['query values that aren\'t allowed', { page: `/pages/a?id=5&mobile=13812345678&list=${encoded([{ id: 1 }])}#token=c` }, { page: '/pages/a?id=5&mobile=&list=#token=' }],
  ['an address in a query', { page: `/pages/a?goto=${encodeURIComponent('/pages/b?name=张三&id=1')}` }, { page: `/pages/a?goto=${encodeURIComponent('/pages/b?name=&id=1')}` }],
  ['nothing of ids, times and order numbers', { device_id: 'klv_13812345678abcdef0123456789abcdef', event_time: 1767225600000, order: '202612310800001234', user: null }, { device_id: 'klv_13812345678abcdef0123456789abcdef', event_time: 1767225600000, order: '202612310800001234', user: null }],
])('takes out %s', (_, properties, clean) => {
  expect(withoutSecrets(properties)).toEqual(clean)
})

it('keeps only the allowed values of a page\'s query, and none of a scanned card', () => {
  expect(redactQuery('pages/a', { id: '5', contract_num: 'HT2027-1', list: '[{"id":1}]' })).toEqual({ id: '5', contract_num: 'HT2027-1', list: '' })
  expect(redactQuery('subPackages/package-two/scan/scan-success', { id: 'KV2026-0001', msg: '30天会员' })).toEqual({ id: '', msg: '' })
})
