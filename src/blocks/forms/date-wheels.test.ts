import { expect, it } from 'vitest'
import { describeDate, openingParts, readParts, turnWheels } from './date-wheels'

it.each([
  ['2024-05-07 09:30', 5, '2020', '2030', '2024-05-07 09:30'],
  ['2024-05-07 09:30', 2, '2020', '2030', '2024-05'],
  ['2024/2/31', 3, '2020', '2030', '2024-02-29'],
  ['2023-02-29', 3, '2020', '2030', '2023-02-28'],
  ['2019-12-31 23:59', 5, '2020', '2030', '2020-12-31 23:59'],
  ['2024-03-01', 3, '2024-03-15', '2030', '2024-03-15'],
  ['2024-04-01', 3, '2024-03-15', '2030', '2024-04-01'],
  ['2030-08-20 10:00', 5, '2020', '2030-07-31 08:30', '2030-07-20 10:00'],
  ['2030-07-31 10:45', 5, '2020', '2030-07-31 08:30', '2030-07-31 08:30'],
  ['2024', 3, '2020', '2030', '2024-01-01'],
])('%s with %i wheels from %s to %s is %s', (wanted, count, min, max, text) =>
  expect(describeDate(turnWheels(readParts(wanted), count, readParts(min), readParts(max)).parts).text).toBe(text))

it.each([
  ['2026-12-30 08:00', '2027', '2027-01-02 09:15'],
  ['2027-03-01 08:00', '2027', '2027-03-01 08:00'],
  ['2027', '2027-01', '2027'],
  ['2031-01-01', '2027', '2027-01-02 09:15'],
  ['', '2027', '2027-01-02 09:15'],
])('given "%s", and %s as the first date, opens on %s', (given, min, opened) =>
  expect(openingParts(given, '2027-01-02 09:15', readParts(min), readParts('2030'))).toEqual(readParts(opened)))

it('offers only the days that the month has and the limits leave', () => {
  const { wheels } = turnWheels(['2024', '02', '10'], 3, ['2024', '02', '27'], ['2026'])
  expect(wheels).toEqual([['2024', '2025', '2026'], ['02', '03', '04', '05', '06', '07', '08', '09', '10', '11', '12'], ['27', '28', '29']])
})

it('names every part as a padded text', () => {
  expect(describeDate(readParts('2024-1-5 7:8:9'))).toEqual({
    year: '2024',
    month: '01',
    day: '05',
    hour: '07',
    minute: '08',
    second: '09',
    text: '2024-01-05 07:08:09',
  })
})
