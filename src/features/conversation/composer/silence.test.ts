import { beforeEach, expect, test } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Chat } from '@/domain/chatService/models/Chat'
import { MuteStatus } from '@/domain/chatService/models/MuteStatus'
import { muteNotice, rulesAgainstWriting } from './silence'

beforeEach(() => setCurrentLanguage(AppLanguage.en))

const [group, channel] = [2, 3]

test.each([
  [{ type: channel, my_role: 1 }, 'Only admins can post'],
  [{ type: channel, my_role: 2 }, undefined],
  [{ type: group, my_role: 1, can_send_message: false }, 'Group is muted for all members'],
  [{ type: group, my_role: 3, can_send_message: false }, undefined],
  [{ type: group, my_role: 1 }, undefined],
])('in %o the rules say %j', (fields, reason) => {
  expect(rulesAgainstWriting(Chat.fromJson({ id: 'chat', ...fields }))).toBe(reason)
})

const now = Date.UTC(2026, 0, 1)
const minutes = 60
const hours = 60 * minutes
const days = 24 * hours

test.each([
  [{ is_muted: false }, undefined],
  [{ is_muted: true }, 'You have been muted'],
  [until(59), 'You have been muted. 0 minute(s) remaining'],
  [until(90 * minutes), 'You have been muted. 1 hour(s) remaining'],
  [until(3 * days + 5 * hours), 'You have been muted. 3 day(s) remaining'],
  [until(-1), undefined],
])('%o is told as %j', (status, notice) => {
  expect(muteNotice(MuteStatus.fromJson(status), now)).toBe(notice)
})

function until(seconds: number) {
  return { is_muted: true, mute_end_time: new Date(now + seconds * 1000).toISOString() }
}
