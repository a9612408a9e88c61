import { expect, test } from 'vitest'
import { readCallRecord } from './readCallRecord'

test.each([
  ['语音通话 01:05', true, '语音通话 01:05', false],
  ['视频通话 01:00:00', true, '视频通话 01:00:00', false],
  ['语音通话 00:00', true, '语音通话 未接通', true],
  ['语音通话 00:00:00', false, '语音通话 未接听', true],
  ['Voice call canceled 00:12', true, '语音通话 已取消', true],
  ['视频通话 对方忙', true, '视频通话 对方忙', true],
  ['Video call declined', false, '视频通话 已拒绝', true],
  ['視訊通話 無應答', true, '视频通话 未接通', true],
  ['Missed voice call', true, '语音通话 未接听', true],
  ['video', true, '视频通话', false],
  ['Conference at 10:30 today', true, 'Conference at 10:30 today', false],
])('%s, own: %s', (content, isMe, words, isMissed) => {
  expect(readCallRecord(content, isMe)).toMatchObject({ words, isMissed })
})
