import { expect, test } from 'vitest'
import { divideIntoBlocks, type TimelineBlock, type TimelineRow } from './timelineBlocks'

const rows = (from: number, to: number): TimelineRow[] =>
  Array.from({ length: to - from }, (_, index) => ({ id: String(from + index) }))
const sizes = (blocks: readonly TimelineBlock<TimelineRow>[]) =>
  blocks.map((block) => block.rows.length)

test('older rows, new rows and changed rows leave the other blocks as they are', () => {
  const first = rows(100, 125)
  const opened = divideIntoBlocks(first, [])
  expect(sizes(opened)).toEqual([5, 10, 10])

  const withOlder = divideIntoBlocks([...rows(70, 100), ...first], opened)
  expect(sizes(withOlder)).toEqual([10, 10, 10, 5, 10, 10])
  expect(withOlder.slice(3)).toEqual(opened)
  expect(withOlder.slice(3).every((block, index) => block === opened[index])).toBe(true)

  const withNew = divideIntoBlocks([...first, ...rows(125, 137)], opened)
  expect(sizes(withNew)).toEqual([5, 10, 10, 10, 2])
  expect(withNew[2]).toBe(opened[2])

  const changed = first.with(7, { id: '107' })
  const withChange = divideIntoBlocks(changed, opened)
  expect(withChange.map((block, index) => block === opened[index])).toEqual([true, false, true])
  expect(divideIntoBlocks([...first], opened)).toBe(opened)
})

test('a late row joins the block around it; a row that moved finds a place', () => {
  const first = rows(0, 20)
  const opened = divideIntoBlocks(first, [])
  const late = divideIntoBlocks(first.toSpliced(4, 0, { id: 'late' }), opened)
  expect(sizes(late)).toEqual([11, 10])
  expect(late[1]).toBe(opened[1])

  const moved = divideIntoBlocks([...first.slice(1), { id: '0' }], opened)
  expect(moved.flatMap((block) => block.rows.map((row) => row.id))).toEqual([
    ...first.slice(1).map((row) => row.id),
    '0',
  ])
  expect(new Set(moved.map((block) => block.key)).size).toBe(moved.length)
})

test('nothing known any more divides anew', () => {
  const opened = divideIntoBlocks(rows(0, 20), [])
  expect(sizes(divideIntoBlocks(rows(50, 63), opened))).toEqual([3, 10])
  expect(divideIntoBlocks([], opened)).toEqual([])
})
