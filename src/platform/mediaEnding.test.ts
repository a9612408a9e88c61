import { expect, test } from 'vitest'
import { mediaEnding } from './mediaEnding'

test.each([
  ['image/jpeg', 'jpg'],
  ['image/png;charset=binary', 'png'],
  ['video/mp4', 'mp4'],
  ['video/x-msvideo', 'avi'],
  ['application/hta', 'jpg'],
])('%s is saved as .%s', (type, ending) => {
  expect(mediaEnding(type)).toBe(ending)
})
