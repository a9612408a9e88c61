import { readdirSync } from 'node:fs'
import { expect, test } from 'vitest'
import { EmojiAnimations } from './EmojiAnimations'

test('every emoji of the table has its drawing', () => {
  const files = readdirSync('public/assets/emoji/lottie')
  expect(EmojiAnimations.all.map(({ fileName }) => fileName).sort()).toEqual(files.sort())
  expect(files).toHaveLength(117)
})

test('an emoji is found by its exact text alone', () => {
  const heart = '\u2764\ufe0f'
  expect(EmojiAnimations.findByEmoji(heart)).toMatchObject({
    path: 'assets/emoji/lottie/heart.json',
    category: 'symbols',
    name: '红心',
  })
  expect(EmojiAnimations.emojiToFile.get('😂')).toBe('joy.json')
  expect(EmojiAnimations.findByEmoji('\u2764')).toBeUndefined()
  expect(EmojiAnimations.findByEmoji(' 😂')).toBeUndefined()
})
