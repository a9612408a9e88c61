import { expect, test } from 'vitest'
import { preferences } from './preferences'

test('changes that overlap are all kept', async () => {
  const add = (text: string) => preferences.changeTexts('test', (texts) => [...texts, text])
  await Promise.all(['a', 'b', 'c'].map(add))
  expect(await preferences.texts('test')).toEqual(['a', 'b', 'c'])
  await preferences.remove('test')
})
