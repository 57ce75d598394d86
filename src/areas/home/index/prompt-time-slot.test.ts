import { expect, it } from 'vitest'
import { promptTimeSlot } from './prompt-time-slot'

it.each([
  ['08:59:59', undefined],
  ['09:00:00', '2024-05-06_morning'],
  ['11:59:59', '2024-05-06_morning'],
  ['12:00:00', undefined],
  ['14:00:00', '2024-05-06_afternoon'],
  ['17:30:00', '2024-05-06_afternoon'],
  ['17:30:01', undefined],
])('at %s the slot is %s', (time, slot) => expect(promptTimeSlot(new Date(`2024-05-06T${time}`))).toBe(slot))
