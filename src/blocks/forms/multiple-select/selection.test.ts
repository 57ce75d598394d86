import { expect, it } from 'vitest'
import { choose, chooseAll, confirmChosen, isAllChosen, makeRows, preselect } from './selection'

const items = [{ id: 1, name: '原煤' }, { id: 2, name: '块煤' }, { id: 3, name: '籽煤', disabled: true }, { id: 4, name: '煤泥' }]

function start(...values: unknown[]) {
  const rows = makeRows(items, 'name', 'id')
  preselect(rows, values)
  const chosen = () => rows.filter(row => row.chosen).map(row => row.value)
  return { rows, chosen }
}

it('preselects by value and type, and never what is disabled', () => {
  expect(start(2, '1', 3).chosen()).toEqual([2])
})

it('chooses several items, or one', () => {
  const { rows, chosen } = start(1)
  choose(rows, rows[3]!, true)
  choose(rows, rows[0]!, true)
  choose(rows, rows[2]!, true)
  expect(chosen()).toEqual([4])
  choose(rows, rows[1]!, false)
  choose(rows, rows[1]!, false)
  choose(rows, rows[2]!, false)
  expect(chosen()).toEqual([2])
})

it('chooses all, and then none', () => {
  const { rows, chosen } = start(1)
  chooseAll(rows)
  expect([chosen(), isAllChosen(rows)]).toEqual([[1, 2, 4], true])
  chooseAll(rows)
  expect([chosen(), isAllChosen(rows)]).toEqual([[], false])
})

it('confirms what the search shows, in the order of the list', () => {
  const { rows, chosen } = start(4, 2, 1)
  expect(confirmChosen(rows, '块', false)).toEqual([items[1]])
  expect(chosen()).toEqual([1, 2, 4])
  expect(confirmChosen(rows, '泥', true)).toEqual([items[3]])
  expect(chosen()).toEqual([4])
})
