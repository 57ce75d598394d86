import { describe, expect, it } from 'vitest'
import { buildKeyedPriceSeries, buildPeriodSeries, buildTwoYearTrendSeries, buildYearOverlaySeries, chartAxisRange, hasChartData, normalizeChartValue } from './chart-data'
import { findFirstInParallel, findFirstWithData, unwrapOkData, unwrapOkList } from './request-guards'

it.each([
  [5, 5, 5],
  ['5.5', 5.5, 5.5],
  [0, null, 0],
  ['0', null, 0],
  [' ', null, null],
  [null, null, null],
  [true, null, null],
  ['-', null, null],
])('%s is plotted as %s, or %s where zero counts', (value, usual, withZero) =>
  expect([normalizeChartValue(value), normalizeChartValue(value, true)]).toEqual([usual, withZero]))

describe('chart records', () => {
  it('give each port its line, or two if the price is a range', () => {
    const data = {
      a_秦皇岛_x: [{ date: '2024-05-02', price_cap: 800, price_floor: 700 }, { date: '2024-05-01', price_cap: 790 }],
      b_黄骅: [{ date: '2024-05-01', price_cap: 0, price_floor: 650 }, { price_cap: 1 }],
      note: 'no list',
    }
    expect(buildKeyedPriceSeries(data, ['price_cap', 'price_floor'], date => date.slice(5))).toEqual({
      categories: ['05-01', '05-02'],
      series: [
        { name: '黄骅上限', data: [null, null] },
        { name: '黄骅下限', data: [650, null] },
        { name: '秦皇岛上限', data: [790, 800] },
        { name: '秦皇岛下限', data: [null, 700] },
      ],
    })
    expect(buildKeyedPriceSeries(data, ['price_cap'], String).series[1]!.name).toBe('a_秦皇岛_x')
    expect(buildKeyedPriceSeries(undefined, ['price'], String)).toEqual({ categories: [], series: [] })
  })

  it('lay years over each other by month and day, zero included', () => {
    const data = {
      thisYear: [{ date: '2024-01-02', stock: 0 }, { date: '2024-01-01', stock: 12 }, { date: '2024-01-03', stock: null }],
      oneYear: [{ date: '2023-12-31', stock: '9' }, { date: '2023-01-02 00:00:00', stock: 10 }],
    }
    expect(buildYearOverlaySeries(data, ['thisYear', 'oneYear', 'twoYear'], 'stock')).toEqual({
      categories: ['01-01', '01-02', '12-31'],
      series: [
        { name: '2024', data: [12, 0, null] },
        { name: '2023', data: [null, 10, 9] },
      ],
    })
  })

  it('show a week, a month and a year, with the later of two entries in the place of the earlier', () => {
    const [week, month] = buildPeriodSeries({
      week: [{ date: '2024-05-01', price: 1 }, { date: '2024-05-02', price: 2 }, { date: '2024-05-01', price: 3 }, { date: '2024-05-03', price: '' }],
    }, 'price')
    expect(week).toEqual({ categories: ['05-01', '05-02'], series: [{ name: '', data: [3, 2] }] })
    expect(month).toEqual({ categories: [], series: [{ name: '', data: [] }] })
  })

  it('compare the latest prices with those of the year before', () => {
    const data = {
      currentYear: [{ date: '2024-03-03', current_price: 3 }, { date: '2024-03-01', current_price: 1 }, { date: '2024-03-02', current_price: 2 }],
      lastYear: [{ date: '2023-03-02', current_price: 8 }, { date: '2023-03-04', current_price: 0 }],
    }
    expect(buildTwoYearTrendSeries(data, 2, 2024)).toEqual({
      categories: ['03-02', '03-03'],
      series: [{ name: '2024年走势', data: [2, 3] }, { name: '2023年走势', data: [8, null] }],
    })
  })

  it.each([
    [{ categories: ['a'], series: [{ data: [null] }, { data: [1] }] }, true],
    [{ categories: ['a'], series: { data: [1] } }, true],
    [{ categories: ['a'], series: [{ data: [{ value: '1' }] }] }, true],
    [{ categories: ['a'], series: [{ data: [{ value: null }] }] }, false],
    [{ categories: ['a'], series: [{ data: [null, 1] }] }, false],
    [{ categories: ['a'], series: [{ data: [0] }] }, false],
    [undefined, false],
  ])('%o has something to draw: %s', (chart, expected) => expect(hasChartData(chart)).toBe(expected))
})

it.each([
  [0, 0, [100, 0]],
  [100, 100, [200, 0]],
  [5000, 5000, [5500, 4500]],
  [1050, 1050, [1300, 900]],
  [800, 600, [900, 500]],
  [929, 669, [1000, 500]],
])('from %i to %i the axis is %o', (max, min, range) => expect(chartAxisRange(max, min)).toEqual(range))

describe('loads', () => {
  it('try one candidate after the other', async () => {
    const load = async (days: number) => days
    expect(await findFirstWithData([7, 30, 365], load, days => days > 7)).toEqual({ candidate: 30, data: 30, found: true })
    expect(await findFirstWithData([7, 30], load, () => false)).toEqual({ candidate: 7, data: 7, found: false })
    expect(await findFirstWithData([], load, () => true)).toBeUndefined()
    const leaving = new AbortController()
    const left = findFirstWithData([7], load, () => true, leaving.signal)
    leaving.abort()
    expect(await left).toBeUndefined()
  })

  it('run in parallel, and find the same as one after the other', async () => {
    const asked: number[] = []
    /** The longer the period, the sooner its response. */
    const find = (periods: number[], concurrency?: number) => findFirstInParallel(periods, async (days) => {
      asked.push(days)
      await new Promise(resolve => setTimeout(resolve, 40 / days))
      if (days === 5)
        throw new Error('没有网络')
      return days
    }, days => days > 7, undefined, concurrency)
    expect([await find([1, 8, 9, 5]), asked.splice(0)]).toEqual([{ candidate: 8, data: 8, found: true }, [1, 8, 9, 5]])
    expect([await find([1, 2, 8, 9, 10], 2), asked.splice(0)]).toEqual([{ candidate: 8, data: 8, found: true }, [1, 2, 8, 9]])
    expect(await find([2, 1])).toEqual({ candidate: 2, data: 2, found: false })
    await expect(find([1, 5, 8])).rejects.toThrow('没有网络')
  })

  it('fail with the message of a refusal', () => {
    expect([unwrapOkData({ ok: true, msg: '', data: null }), unwrapOkList({ ok: true, msg: '', data: undefined })]).toEqual([{}, []])
    expect(() => unwrapOkData({ ok: false, msg: '', data: 1 })).toThrow('数据加载失败')
    expect(() => unwrapOkData({ ok: false, msg: '暂无权限', data: 1 })).toThrow('暂无权限')
  })
})
