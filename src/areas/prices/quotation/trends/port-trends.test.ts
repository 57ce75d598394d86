import { expect, it, vi } from 'vitest'
import { buildChartOption } from '@/blocks/charts/chart'
import { loadPortTrend } from './port-trends'

vi.mock('@/api/quotation', () => ({ quotationApi: { getQuotePortCcNew: async () => ({ ok: true, data: {
  CCI5500: [{ date: '2026-01-05', price: 800 }, { date: '2026-01-07', price: 810 }],
  CCI5000: [{ date: '2026-01-06', price: 700 }, { date: '2026-01-08', price: 710 }],
} }) } }))

it('joins the line of each index across days that only the others have', async () => {
  const chart = await loadPortTrend('CCI', 1)
  expect(chart.series.map(line => line.data)).toEqual([[800, null, 810, null], [null, 700, null, 710]])
  const { series } = buildChartOption(chart, new Set(), { kind: 'line', colors: ['#d81f06'], labels: 7, fontSize: 10, unit: '', curved: false, text: { color: '#333', fontFamily: '' } })
  expect((series as { connectNulls?: boolean }[]).map(line => line.connectNulls)).toEqual([true, true])
})
