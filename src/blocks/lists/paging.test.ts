import { describe, expect, it, vi } from 'vitest'
import { invalidateData } from '@/platform/changes'
import { createPagingList } from './paging'
import type { LoadPage, PageAnswer } from './read-pages'

interface Row { id: number }

/** A loader whose requests the test answers itself, in any order. */
function createManualLoader() {
  const asked: { page: number; signal: AbortSignal; answer(answer: PageAnswer<Row>): void; fail(text: string): void }[] = []
  const load: LoadPage<Row> = (page, _size, signal) => new Promise((resolve, reject) =>
    asked.push({ page, signal, answer: resolve, fail: text => reject(new Error(text)) }))
  return { asked, load }
}

const rows = (...ids: number[]) => ids.map(id => ({ id }))
const ids = (list: { rows: Row[] }) => list.rows.map(row => row.id)
const settle = () => new Promise(resolve => setTimeout(resolve))

async function twoPages() {
  const { asked, load } = createManualLoader()
  const list = createPagingList(load, 2)
  void list.reload()
  await settle()
  asked.shift()!.answer(rows(1, 2))
  await settle()
  list.loadNext()
  list.loadNext()
  await settle()
  asked.shift()!.answer(rows(3, 4))
  await settle()
  expect(ids(list)).toEqual([1, 2, 3, 4])
  expect(asked).toEqual([])
  return { asked, list }
}

describe('the newest load wins', () => {
  it('combines several calls in one tick into one request, which uses the latest filter', async () => {
    let filter = 'old'
    const load = vi.fn(async () => [{ id: filter.length }])
    const list = createPagingList(load, 2)
    const calls = [list.refresh(), list.reload(), list.reload()]
    filter = 'newer'
    await Promise.all(calls)
    expect(load).toHaveBeenCalledOnce()
    expect(ids(list)).toEqual([5])
  })

  it('drops the rows and the failure of an older one', async () => {
    const { asked, load } = createManualLoader()
    const list = createPagingList(load, 2)
    const first = list.reload()
    await settle()
    void list.reload()
    await settle()
    const [old, older] = [asked[0]!, asked[1]!]
    expect(old.signal.aborted).toBe(true)
    void list.reload()
    await settle()
    old.answer(rows(1))
    older.fail('太晚了')
    await settle()
    expect(list).toMatchObject({ rows: [], state: 'loading' })
    asked[2]!.answer(rows(3))
    await first
    expect(ids(list)).toEqual([3])
  })

  it('joins one that has just begun, unless data were changed since', async () => {
    const { asked, list } = await twoPages()
    const readings = () => asked.filter(({ page }) => page === 1).length
    void list.refresh()
    await settle()
    const joined = list.refresh()
    await settle()
    expect(readings()).toBe(1)
    invalidateData()
    void list.refresh()
    await settle()
    expect(readings()).toBe(2)
    asked.slice(-2).forEach(({ page, answer }) => answer(page === 1 ? rows(1, 2) : rows(4)))
    await joined
    expect(ids(list)).toEqual([1, 2, 4])
    void list.refresh()
    await settle()
    expect(readings()).toBe(3)
  })

  it('aborts the load on clear', async () => {
    const { asked, list } = await twoPages()
    const reload = list.reload()
    await settle()
    list.clear()
    await reload
    asked[0]!.answer(rows(9))
    await settle()
    expect(list).toMatchObject({ rows: [], state: 'idle' })
    expect(asked[0]!.signal.aborted).toBe(true)
  })
})

describe('what is on the screen stays', () => {
  it('fetches the loaded pages again, in place', async () => {
    const { asked, list } = await twoPages()
    void list.refresh()
    await settle()
    expect(asked.map(({ page }) => page)).toEqual([1, 2])
    asked[1]!.answer(rows(30, 40))
    await settle()
    expect(ids(list)).toEqual([1, 2, 3, 4])
    asked[0]!.answer(rows(10, 20))
    await settle()
    expect(ids(list)).toEqual([10, 20, 30, 40])
    list.loadNext()
    await settle()
    expect(asked[2]!.page).toBe(3)
  })

  it('reads of a long list only what is in sight, and the rest when it comes there', async () => {
    let all = Array.from({ length: 60 }, (_, id) => ({ id, text: '旧' }))
    const asked: string[] = []
    const list = createPagingList(async (page, size) => {
      asked.push(`${page}x${size}`)
      return all.slice((page - 1) * size, page * size)
    }, 10)
    await list.reload()
    while (list.rows.length < 50) {
      list.loadNext()
      await settle()
    }
    asked.length = 0
    // One row was deleted, all others have changed, and the user sees the rows 21 to 26.
    all = all.filter(({ id }) => id !== 23).map(({ id }) => ({ id, text: '新' }))
    list.visibleRange = () => [21, 26]
    await list.refresh()
    const texts = (from: number, to: number) => list.rows.slice(from, to).map(({ id, text }) => `${id}${text}`)
    expect([asked, texts(19, 31)]).toEqual([['3x10'], ['19旧', '20新', '21新', '22新', '24新', '25新', '26新', '27新', '28新', '29新', '30新', '31旧']])
    list.refreshVisible()
    list.visibleRange = () => [40, 45]
    list.refreshVisible()
    await settle()
    list.loadNext() // this page begins one row later than at first, because a row before it was deleted
    await settle()
    expect(asked).toEqual(['3x10', '5x10', '6x10'])
    expect(list.rows.map(({ id }) => id)).toEqual(all.map(({ id }) => id))
  })

  it('goes when the user has switched to another company', async () => {
    let company = 1
    vi.stubGlobal('localStorage', { getItem: (key: string) => key === 'userInfo' ? JSON.stringify({ id: 1, buyerCompany: { id: company } }) : null })
    const list = createPagingList(async (page, size) => Array.from({ length: size }, (_, place) => ({ id: company * 1000 + page * size + place })), 10)
    await list.reload()
    for (let page = 2; page <= 4; page++) {
      list.loadNext()
      await settle()
    }
    list.visibleRange = () => [21, 26]
    company = 2
    const reading = list.refresh()
    expect(list.isOutdated).toBe(true)
    await reading
    expect(list.rows.map(({ id }) => Math.floor(id / 1000))).toEqual(Array.from({ length: 10 }, () => 2))
    vi.unstubAllGlobals()
  })

  it('keeps the last rows, however often they are refreshed', async () => {
    const all = Array.from({ length: 25 }, (_, id) => ({ id }))
    const list = createPagingList(async (page, size) => structuredClone(all.slice((page - 1) * size, page * size)), 10)
    await list.reload()
    for (let page = 2; page <= 3; page++) {
      list.loadNext()
      await settle()
    }
    const before = [...list.rows]
    list.visibleRange = () => [18, 24]
    for (let time = 0; time < 4; time++) {
      await list.refresh()
      expect([list.state, list.rows.length, list.rows.every((row, place) => row === before[place])]).toEqual(['ended', 25, true])
    }
  })

  it('ends where the refreshed pages end', async () => {
    const { asked, list } = await twoPages()
    void list.refresh()
    await settle()
    asked[0]!.answer(rows(1))
    asked[1]!.answer([])
    await settle()
    expect(list).toMatchObject({ rows: [{ id: 1 }], state: 'ended' })
  })

  it('goes when another filter was chosen and its rows fail to load', async () => {
    const { asked, list } = await twoPages()
    void list.reload({ changed: true })
    await settle()
    expect(ids(list)).toEqual([1, 2, 3, 4])
    void list.reload() // pulled down before the response
    await settle()
    asked[1]!.fail('系统繁忙')
    await settle()
    expect(list).toMatchObject({ rows: [], state: 'failed' })
  })

  it('is never mixed with the rows of another filter', async () => {
    const { asked, list } = await twoPages()
    void list.reload({ changed: true })
    await settle()
    expect(list.isOutdated).toBe(true)
    invalidateData()
    void list.refresh() // the user came back to the page before the response
    await settle()
    expect(asked.map(({ page, signal }) => [page, signal.aborted])).toEqual([[1, true], [1, false]])
    asked[1]!.answer(rows(8, 9))
    await settle()
    expect(list).toMatchObject({ rows: rows(8, 9), isOutdated: false })
  })

  it('keeps the rows on a failure, and tries the same page again', async () => {
    const { asked, list } = await twoPages()
    list.loadNext()
    await settle()
    asked[0]!.fail('抱歉，网络暂时不给力')
    await settle()
    expect(list).toMatchObject({ state: 'failed', failure: '抱歉，网络暂时不给力' })
    expect(ids(list)).toEqual([1, 2, 3, 4])
    list.loadNext()
    list.retry()
    await settle()
    expect(asked.slice(1).map(({ page }) => page)).toEqual([3])
    asked[1]!.answer(rows(5))
    await settle()
    expect(list).toMatchObject({ state: 'ended', failure: '' })
    expect(ids(list)).toEqual([1, 2, 3, 4, 5])
  })
})

it.each<[string, PageAnswer<Row>, string, number]>([
  ['a full page', rows(1, 2), 'more', 2],
  ['a short page', rows(1), 'ended', 1],
  ['a page of the back end', { ok: true, msg: '', results: rows(1, 2), count: 9 }, 'more', 2],
  ['a full page, the last by the number of pages', { ok: true, msg: '', results: rows(1, 2), count: 9, total_page: 1 }, 'ended', 2],
  ['a page whose rows are gone, with another behind it', { ok: true, msg: '', results: [], count: 9, total_page: 2 }, 'more', 0],
  ['a page without results', { ok: true, msg: '' } as PageAnswer<Row>, 'ended', 0],
  ['no list at all', undefined as unknown as PageAnswer<Row>, 'ended', 0],
  ['a refusal', { ok: false, msg: '没有权限', results: [], count: 0 }, 'failed', 0],
  ['the last rows of the total', { rows: rows(1, 2), total: 2 }, 'ended', 2],
  ['rows with more to come', { rows: rows(1, 2), total: 3 }, 'more', 2],
  ['a total without rows', { rows: [], total: 3 }, 'ended', 0],
  ['hits filtered out, more to come', { rows: [], more: true }, 'more', 0],
  ['the whole list at once', { rows: rows(1, 2, 3), more: false }, 'ended', 3],
  ['a whole list of the back end', { ok: true, msg: '', data: rows(1, 2, 3) }, 'ended', 3],
  ['a page beside an empty `data`', { ok: true, msg: '', results: rows(1, 2), count: 9, data: [] }, 'more', 2],
])('reads %s', async (_, answer, state, count) => {
  const list = createPagingList(async () => answer, 2)
  await list.reload()
  expect(list.state).toBe(state)
  expect(list.rows).toHaveLength(count)
})
