import { expect, test } from 'vitest'
import { fileSizeText } from './fileSizeText'

test.each([
  [1023, '1023 B'],
  [1024, '1.0 KB'],
  [1_048_576, '1.0 MB'],
  [1_610_612_736, '1.5 GB'],
])('%i bytes are %s', (bytes, text) => {
  expect(fileSizeText(bytes)).toBe(text)
})
