import { expect, test } from 'vitest'
import { textBlocks } from './textBlocks'

test.each([
  ['short', [5]],
  [`${'word '.repeat(700)}\n${'word '.repeat(400)}`, [3_501, 2_000]],
  ['word '.repeat(1_000), [4_000, 1_000]],
  ['x'.repeat(4_001), [4_000, 1]],
  [`x${'🦊'.repeat(2_000)}`, [3_999, 2]],
])('%#: a text is cut where nobody reads', (text, lengths) => {
  const blocks = textBlocks(text)
  expect(blocks.map(({ length }) => length)).toEqual(lengths)
  expect(blocks.join('')).toBe(text)
})
