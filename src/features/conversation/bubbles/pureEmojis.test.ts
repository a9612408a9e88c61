import { expect, test } from 'vitest'
import { pureEmojis } from './pureEmojis'

test.each([
  [' 😂 ', 1],
  ['❤️👍', 2],
  ['🇨🇭👨‍👩‍👧‍👦👍🏽', 3],
  ['🫠⭐1️⃣', 3],
  ['1', undefined],
  ['😂😂😂😂', undefined],
  ['😂a', undefined],
  ['©', undefined],
  ['  ', undefined],
])('%j holds %j emojis and nothing else', (text, count) => {
  expect(pureEmojis(text)?.length).toBe(count)
})
