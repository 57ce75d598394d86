/*
 * Lays out a PriceSheet as an SVG drawing 750 wide and as tall as its rows require. drawSheet
 * moves y down through groups and rows while it collects their parts, and only then knows the
 * height for the background and the closing note.
 */
import type { Drawing } from '../../drawings/svg'
import { fade, path, rect, words } from '../../drawings/svg'

/** A table of prices that is drawn as one picture. */
export interface PriceSheet {
  title: string
  /** The headings of the columns between the name and the price change. */
  columns: string[]
  groups: { name: string; rows: SheetRow[] }[]
}

export interface SheetRow {
  name: string
  /**
   * One for each column, in the same order; the change is drawn right after the last cell, so a
   * different count would misplace it.
   */
  cells: (string | number)[]
  /** Yuan per tonne; written in the last column. */
  change?: number
}

const width = 750
const rowHeight = 46
const left = 28

const changeText = (change: number) => change ? `${Math.abs(change)}${change > 0 ? '↑' : '↓'}` : '-'
const changeColour = (change: number) => change ? change > 0 ? '#d81f06' : '#00a159' : '#999'

export function drawSheet({ title, columns, groups }: PriceSheet, date: string): Drawing {
  const names = [...columns, '涨跌']
  const step = (width - 2 * left - 190) / names.length
  // Right edge of a column, for text aligned to its end. With five columns step is 504 / 5 =
  // 100.8, so the first ends at 310.8 and the last at 714.
  const end = (column: number) => left + 190 + (column + 1) * step - 8
  const head = 236
  let y = head
  const parts: string[] = []
  for (const { name, rows } of groups) {
    parts.push(rect(left, y, width - 2 * left, 48, '#fdeeea', 'rx="8"') + words(name, left + 14, y + 33, 25, '#a81305', 'font-weight="700"'))
    y += 48
    rows.forEach(({ name, cells, change = 0 }, row) => {
      // The dividing line is skipped for row 0, which follows the group's heading directly.
      parts.push((row ? path(`M${left} ${y}h${width - 2 * left}`, 'none', 'stroke="#eee"') : '')
        + words(name, left + 14, y + 31, 22, '#333')
        + cells.map((cell, i) => words(String(cell), end(i), y + 31, 22, '#333', 'text-anchor="end"')).join('')
        + words(changeText(change), end(cells.length), y + 31, 22, changeColour(change), 'text-anchor="end" font-weight="600"'))
      y += rowHeight
    })
    y += 16
  }
  return {
    width,
    height: y + 90,
    defs: fade('head', ['#d85706', '#c01804'], 'x2="1" y2="0"'),
    body: rect(0, 0, width, y + 90, '#fff') + rect(0, 0, width, 168, 'url(#head)')
      + words(title, width / 2, 82, 46, '#fff', 'text-anchor="middle" font-weight="700" letter-spacing="4"')
      + words(`${date} · 单位：元/吨 · Kalvora`, width / 2, 130, 24, '#ffe3d3', 'text-anchor="middle"')
      + names.map((name, i) => words(name, end(i), 208, 22, '#888', 'text-anchor="end"')).join('')
      + parts.join('')
      + words('以上报价作为数据收集整理统计，仅供参考', width / 2, y + 44, 22, '#999', 'text-anchor="middle"'),
  }
}
