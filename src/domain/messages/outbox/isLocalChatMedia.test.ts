import { expect, test } from 'vitest'
import { isLocalChatMedia } from './isLocalChatMedia'

test.each([
  ['/local/1/a.jpg', true],
  ['C:\\clips\\a.mp4', true],
  ['//host/a.jpg', false],
  ['/uploads/images/a.jpg', false],
  ['https://example.org/a.jpg', false],
])('%s on this device: %s', (source, expected) => expect(isLocalChatMedia(source)).toBe(expected))
