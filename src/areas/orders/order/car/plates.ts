import type { PlateEntry } from '@/api/records/orders'
import { plateKeys } from '@/blocks/forms/plate-keys'
import { readJsonList } from '@/platform/address'
import { isMobileNumber } from '@/utils/text'
import { textIn } from '../linked-records'

/** The trucks of an order: those that have a plate number already, and an empty form for each of the others. */
export function readTrucks(text: string | undefined): { named: PlateEntry[]; forms: PlateEntry[] } {
  const trucks = readJsonList<PlateEntry>(text).map(({ driver_name, driver_phone, vehicle_plate_num }) => ({
    driver_name: textIn(driver_name),
    driver_phone: textIn(driver_phone),
    vehicle_plate_num: textIn(vehicle_plate_num),
  }))
  return {
    named: trucks.filter(({ vehicle_plate_num }) => vehicle_plate_num),
    forms: trucks.filter(({ vehicle_plate_num }) => !vehicle_plate_num).map(() => ({ driver_name: '', driver_phone: '', vehicle_plate_num: '' })),
  }
}

const numerals = '零一二三四五六七八九'

/** 21 is "二十一"; from a hundred on digits are easier to read. */
export function truckNumber(number: number): string {
  if (number > 99)
    return String(number)
  const [tens, ones] = [Math.floor(number / 10), number % 10]
  return [tens > 1 && numerals[tens], tens && '十', ones && numerals[ones]].filter(Boolean).join('')
}

export const isFilled = ({ driver_name, driver_phone, vehicle_plate_num }: PlateEntry): boolean =>
  Boolean(driver_name || driver_phone || vehicle_plate_num)

const provinces = plateKeys(0).map(({ text }) => text).join('')
const platePattern = new RegExp(`^[${provinces}][A-HJ-Z](?:[A-HJ-NP-Z\\d]{5,6}|[A-HJ-NP-Z\\d]{4}[挂学警港澳])$`)

/** What is wrong with a truck whose form isn't empty. The driver's name is optional. */
export function findTruckProblem(truck: PlateEntry): string | undefined {
  if (!isFilled(truck))
    return undefined
  if (!isMobileNumber(truck.driver_phone))
    return '请输入正确的手机号'
  return platePattern.test(truck.vehicle_plate_num) ? undefined : '请输入正确的车牌号'
}
