import { expect, test } from 'vitest'
import { localFiles } from '@/platform/localFiles'
import { mediaFile } from './mediaFile'

test.each([
  ['in the message itself', () => 'data:image/png;base64,Y2F0'],
  ['in its letters', () => 'data:image/png,c%61t'],
  ['on this device', () => localFiles.keep(new File(['cat'], 'a.png', { type: 'image/png' })).path],
])('a picture is found %s', async (_, source) => {
  const file = await mediaFile(source())
  expect([file.type, await file.text()]).toEqual(['image/png', 'cat'])
})
