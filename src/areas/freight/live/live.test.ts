/*
 * Tests the rules behind the live camera pages: the calendar's grid and day ranges, the grouping
 * of cameras by title, the text for viewer numbers, and the checks for members and free uses. The
 * functions are called directly with plain data, and only the membership test needs a faked clock.
 */
import { describe, expect, it, vi } from 'vitest'
import { buildMonthGrid, isBetween, monthsSinceStart, pickDay } from './detail-ai/calendar'
import { camerasOf, trafficCameraGroups, viewersText } from './index/camera-groups'
import { isTrafficMember, remainingFreeUses } from './index/traffic-membership'

describe('the calendar of the counts', () => {
  it('shows whole weeks from Monday on', () => {
    const weeks = buildMonthGrid('2025-03')
    // 1 March 2025 is a Saturday, so five empty days and 31 real ones need six weeks.
    expect(weeks).toHaveLength(6)
    expect(weeks[0]).toEqual(['', '', '', '', '', '2025-3-1', '2025-3-2'])
    expect(weeks.at(-1)).toEqual(['2025-3-31', '', '', '', '', '', ''])
    // This February has 28 days and begins on a Monday, so no week is padded.
    expect(buildMonthGrid('2027-02')).toHaveLength(4)
    expect(monthsSinceStart(new Date(2025, 1, 10)).slice(-3)).toEqual(['2024-12', '2025-01', '2025-02'])
  })

  it('accepts at most 90 days, tapped in any order', () => {
    const from = (start: string, end = '') => ({ start, end })
    expect(pickDay(from(''), '2025-3-5')).toEqual(from('2025-3-5'))
    expect(pickDay(from('2025-3-5'), '2025-3-5')).toEqual(from('2025-3-5', '2025-3-5'))
    expect(pickDay(from('2025-3-10'), '2025-3-9')).toEqual(from('2025-3-9', '2025-3-10'))
    // A tap after a complete range begins a new one.
    expect(pickDay(from('2025-3-9', '2025-3-10'), '2025-4-1')).toEqual(from('2025-4-1'))
    // Both ends count: 31 + 28 + 31 = 90 days, and one day more is refused.
    expect(pickDay(from('2025-1-1'), '2025-3-31')).toEqual(from('2025-1-1', '2025-3-31'))
    expect(pickDay(from('2025-1-1'), '2025-4-1')).toBeUndefined()
    expect(['2025-3-9', '2025-3-10', '2025-3-11'].map(day => isBetween(day, from('2025-3-9', '2025-3-11')))).toEqual([false, true, false])
  })
})

it('finds the cameras of a group by its keys', () => {
  // The spaces check that whitespace is ignored, and the ids are the positions in this list.
  const cameras = ['铜川', '罕台 北', '西营子', '109 国道'].map((title, id) => ({ id, title }))
  // The third group gives 1, 3, 0 because its keys, not the cameras, set the order.
  expect(trafficCameraGroups.map(group => camerasOf(group, cameras).map(({ id }) => id))).toEqual([[], [2], [1, 3, 0], []])
  // Exactly 10,000 is still written out; 20,001 becomes "2.0" and then 2.
  expect([undefined, 10_000, 12_345, 20_001].map(views => viewersText(views))).toEqual(['0人', '10000人', '1.2w人', '2w人'])
})

it('recognises members, and counts the free views that other users have left today', () => {
  vi.useFakeTimers({ now: new Date(2025, 4, 7, 15) })
  const ends = ['none', '', '2025-05-07 23:59:59', '2025-05-08', '2025-05-09 08:00:00']
  expect(ends.map(traffic_vip_finish_time => isTrafficMember({ traffic_vip_finish_time }))).toEqual([false, false, false, true, true])
  // Yesterday's count no longer matters, so three uses are left again.
  expect([undefined, '2025-05-06:3', '2025-05-07:2', '2025-05-07:3'].map(traffic_vip_remarks => remainingFreeUses({ traffic_vip_remarks }))).toEqual([3, 3, 1, 0])
  vi.useRealTimers()
})
