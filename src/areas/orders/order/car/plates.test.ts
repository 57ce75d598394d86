import { expect, it } from 'vitest'
import { findLorryProblem, lorryNumber, readLorries } from './plates'

const lorry = (driver_phone: string, vehicle_plate_num: string, driver_name = '') => ({ driver_name, driver_phone, vehicle_plate_num })

it('asks for the lorries without a plate, whatever else is known of them', () => {
  const list = [{ id: 1, driver_name: '贺平', vehicle_plate_num: '晋A12345' }, { id: 2, driver_name: '薛亮' }, {}]
  expect(readLorries(JSON.stringify(list))).toEqual({
    named: [lorry('', '晋A12345', '贺平')],
    forms: [lorry('', ''), lorry('', '')],
  })
})

it.each([undefined, '{"a":1}', '[1,null,"晋A12345"', '%E0%A4%A'])('finds no lorries in %s', text =>
  expect(readLorries(text)).toEqual({ named: [], forms: [] }))

it('treats values that are no text as missing', () =>
  expect(readLorries('[1,null,{"vehicle_plate_num":{"a":1}},{"vehicle_plate_num":"晋A12345","driver_name":["x"]}]'))
    .toEqual({ named: [lorry('', '晋A12345')], forms: [lorry('', '')] }))

it.each([[1, '一'], [10, '十'], [12, '十二'], [20, '二十'], [35, '三十五'], [99, '九十九'], [100, '100']])('calls lorry %i 车辆%s', (number, text) =>
  expect(lorryNumber(number)).toBe(text))

it.each([
  [lorry('', ''), undefined],
  [lorry('13800000001', '晋A12345'), undefined],
  [lorry('13800000001', '蒙KD12345'), undefined],
  [lorry('13800000001', '陕K1234挂'), undefined],
  [lorry('1380000000', '晋A12345'), '请输入正确的手机号'],
  [lorry('', '', '贺平'), '请输入正确的手机号'],
  [lorry('13800000001', ''), '请输入正确的车牌号'],
  [lorry('13800000001', '晋A1234'), '请输入正确的车牌号'],
  [lorry('13800000001', '煤A12345'), '请输入正确的车牌号'],
  [lorry('13800000001', '晋A123O5'), '请输入正确的车牌号'],
])('%o: %s', (entry, problem) => expect(findLorryProblem(entry)).toBe(problem))
