/*
 * Checks how the trucks in a link's text are split by plate, how they are numbered in Chinese, and
 * which problem is reported for a filled form.
 */
import { expect, it } from 'vitest'
import { findTruckProblem, readTrucks, truckNumber } from './plates'

const truck = (driver_phone: string, vehicle_plate_num: string, driver_name = '') => ({ driver_name, driver_phone, vehicle_plate_num })

it('asks for the trucks without a plate, whatever else is known of them', () => {
  // The name 薛亮 is dropped: a truck without a plate gets a blank form, whatever else the link
  // says.
  const list = [{ id: 1, driver_name: '贺平', vehicle_plate_num: '晋A12345' }, { id: 2, driver_name: '薛亮' }, {}]
  expect(readTrucks(JSON.stringify(list))).toEqual({
    named: [truck('', '晋A12345', '贺平')],
    forms: [truck('', ''), truck('', '')],
  })
})

it.each([undefined, '{"a":1}', '[1,null,"晋A12345"', '%E0%A4%A'])('finds no trucks in %s', text =>
  expect(readTrucks(text)).toEqual({ named: [], forms: [] }))

// The entries 1 and null are no trucks at all, but an object with an unusable plate still counts
// as one and gets a form.
it('treats values that are no text as missing', () =>
  expect(readTrucks('[1,null,{"vehicle_plate_num":{"a":1}},{"vehicle_plate_num":"晋A12345","driver_name":["x"]}]'))
    .toEqual({ named: [truck('', '晋A12345')], forms: [truck('', '')] }))

it.each([[1, '一'], [10, '十'], [12, '十二'], [20, '二十'], [35, '三十五'], [99, '九十九'], [100, '100']])('calls truck %i 车辆%s', (number, text) =>
  expect(truckNumber(number)).toBe(text))

// The phone number is checked before the plate, so an entry with only a name is told about the
// phone. 晋A123O5 fails because of the letter O, which the pattern leaves out after the first
// letter.
it.each([
  [truck('', ''), undefined],
  [truck('13800000001', '晋A12345'), undefined],
  [truck('13800000001', '蒙KD12345'), undefined],
  [truck('13800000001', '陕K1234挂'), undefined],
  [truck('1380000000', '晋A12345'), '请输入正确的手机号'],
  [truck('', '', '贺平'), '请输入正确的手机号'],
  [truck('13800000001', ''), '请输入正确的车牌号'],
  [truck('13800000001', '晋A1234'), '请输入正确的车牌号'],
  [truck('13800000001', '煤A12345'), '请输入正确的车牌号'],
  [truck('13800000001', '晋A123O5'), '请输入正确的车牌号'],
])('%o: %s', (entry, problem) => expect(findTruckProblem(entry)).toBe(problem))
