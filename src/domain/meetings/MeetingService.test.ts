import { expect, test } from 'vitest'
import { MeetingActiveInfo } from './MeetingActiveInfo'
import { MeetingDetail } from './MeetingDetail'
import { MeetingJoinResult } from './MeetingJoinResult'

const noon = Date.UTC(2026, 0, 1, 12)

test.each([
  [noon / 1_000, noon],
  [String(noon / 1_000), noon],
  [noon, noon],
  ['2026-01-01T14:00:00+02:00', noon],
  [0, undefined],
  ['soon', undefined],
  [undefined, undefined],
])('a credential that ends at %s', (expires_at, expected) => {
  expect(MeetingJoinResult.fromJson({ expires_at }).expiresAt?.getTime()).toBe(expected)
})

test('an older server names the credential and the application otherwise', () => {
  expect(MeetingJoinResult.fromJson({ token: 't', app_id: 1_400 })).toMatchObject({
    userSig: 't',
    appId: '1400',
    meetingType: 'video',
  })
  expect(MeetingJoinResult.fromJson({ user_sig: '', token: 't' }).userSig).toBe('')
})

test.each([
  [true, true],
  [1, true],
  ['1', true],
  ['true', false],
  [undefined, false],
])('a switch written as %s', (has_active, expected) => {
  expect(MeetingActiveInfo.fromJson({ has_active }).hasActive).toBe(expected)
})

test('a detail with odd values still opens', () => {
  const participants = [{ user_id: 7, muted_audio: 1, moderation_revision: '3' }, 'odd', null]
  const detail = MeetingDetail.fromJson({ max_participants: 'many', duration: '90', participants })
  expect(detail).toMatchObject({ maxParticipants: 16, duration: 90, status: 'active' })
  expect(detail.participants).toMatchObject([
    { userId: '7', mutedAudio: false, moderationRevision: 3, status: 'invited' },
  ])
})
