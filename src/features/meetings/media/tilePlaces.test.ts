import { expect, test } from 'vitest'
import { cellCount, pageCount, tilePlace } from './tilePlaces'

test.each([
  [1, 2, 1, 6],
  [6, 2, 1, 6],
  [7, 2, 2, 12],
  [7, 3, 1, 9],
])('%i tiles in %i columns take %i pages and %i cells', (tiles, columns, pages, cells) => {
  expect([pageCount(tiles, columns), cellCount(tiles, columns)]).toEqual([pages, cells])
})

test.each([
  [0, '1/1 first'],
  [1, '1/2'],
  [2, '2/1 first'],
  [5, '3/2'],
  [6, '1/3 first'],
  [7, '1/4'],
])('tile %i of two columns stands at %s', (index, expected) => {
  const { row, column, isFirstInRow } = tilePlace(index, 2)
  expect(`${row}/${column}${isFirstInRow ? ' first' : ''}`).toBe(expected)
})
