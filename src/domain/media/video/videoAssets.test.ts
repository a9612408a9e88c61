import { expect, test } from 'vitest'
import { remoteVideoAsset, videoMime } from './videoAssets'

test('only what others can reach counts as an uploaded video', () => {
  expect(remoteVideoAsset('/local/1/a.mp4')).toBeUndefined()
  expect(remoteVideoAsset('blob:https://example.org/1')).toBeUndefined()
  expect(remoteVideoAsset('https://example.org/a.mp4')).toBe('https://example.org/a.mp4')
  expect(remoteVideoAsset('/uploads/videos/a.mp4')).toMatch(/\/uploads\/videos\/a\.mp4$/)
  expect([videoMime('a.MOV?x=.mp4'), videoMime('a.constructor')]).toEqual([
    'video/quicktime',
    'application/octet-stream',
  ])
})
