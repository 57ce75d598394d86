/*
 * Checks the forms for weighing a truck: which problem is reported first, what is sent to the back
 * end, and how many tons of a plan remain.
 */
import { expect, it } from 'vitest'
import { emptyLoading, emptyUnloading, findLoadingProblem, loadingNote, remainingTons, unloadingNote } from './weighing'

/**
 * A form that passes every check, so each case below changes just what it tests.
 */
const typed = { ...emptyLoading(), vehicle_plate_num: '蒙K12345', goods_deliver_amount: '33.50' }

// After the region and the letter come five characters, or six for the longer plates. 蒙K123456 has
// six but no letter at either end of them. I, O and lower-case letters aren't accepted.
it.each([
  ['蒙K12345', undefined],
  ['蒙K1234挂', undefined],
  ['蒙KD12345', undefined],
  ['蒙K12345D', undefined],
  ['使A12345', undefined],
  ['', '请填写车牌号'],
  ['蒙K1234', '车牌号格式不正确'],
  ['蒙O12345', '车牌号格式不正确'],
  ['蒙I12345', '车牌号格式不正确'],
  ['蒙k12345', '车牌号格式不正确'],
  ['蒙K123456', '车牌号格式不正确'],
])('the plate "%s": %s', (vehicle_plate_num, problem) => expect(findLoadingProblem({ ...typed, vehicle_plate_num })?.message).toBe(problem))

it('checks one field after the other', () => {
  expect(findLoadingProblem(emptyLoading())?.message).toBe('请填写车牌号')
  // The phone number has ten digits and the weight is missing too, but the phone number is checked
  // first.
  expect(findLoadingProblem({ ...typed, driver_phone: '1380000000', goods_deliver_amount: '' })?.message).toBe('司机电话格式不正确')
  expect(findLoadingProblem({ ...typed, driver_phone: '23800000000' })?.message).toBe('司机电话格式不正确')
  expect(findLoadingProblem({ ...typed, goods_deliver_amount: '' })?.message).toBe('请填写净重')
})

it('sends the filled fields, and the photo even if there is none', () => {
  // The empty driver, time, gross and tare fields are gone, while the missing photo is sent as an
  // empty text.
  expect(loadingNote(typed, '5', '两票')).toEqual({ vehicle_plate_num: '蒙K12345', goods_deliver_amount: '33.50', goods_deliver_pound_image_uri: '', plan_id: '5', price_type: '两票' })
  // Months count from 0 in `Date`, so 0 stands for January. The expected moment is in local time.
  expect(unloadingNote({ ...emptyUnloading(), goods_receive_amount: '33', goods_receive_time: '2027-01-05 09:30', goods_receive_pound_image_uri: ['a.jpg'] }, 7, '一票'))
    .toEqual({ goods_receive_amount: '33', goods_receive_time: new Date(2027, 0, 5, 9, 30).getTime(), goods_receive_pound_image_uri: 'a.jpg', id: 7, price_type: '一票' })
})

it('calculates the remaining tons without rounding errors', () => {
  expect(remainingTons({ plan_amount: 100.3, send_amount: 100.1 })).toBe('0.2')
  // More was sent than planned, so the rest is negative and isn't cut off at 0.
  expect(remainingTons({ plan_amount: 30, send_amount: 33.5 })).toBe('-3.5')
  expect(remainingTons({})).toBe('0')
})
