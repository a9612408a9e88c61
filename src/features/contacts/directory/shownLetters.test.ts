import { expect, test } from 'vitest'
import { shownLetters } from './shownLetters'

const few = ['A', 'B', '#']

test.each([
  { letters: few, height: 351, count: 27, why: 'the whole alphabet has room' },
  { letters: few, height: 350, count: 3, why: 'only the letters that there are have room' },
  { letters: few, height: 35, count: 0, why: 'not even those have room' },
  { letters: [], height: 800, count: 0, why: 'nobody is listed' },
])('an index of $height pixels has $count letters: $why', ({ letters, height, count }) => {
  expect(shownLetters(letters, height)).toHaveLength(count)
})
