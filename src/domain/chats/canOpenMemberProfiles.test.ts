import { expect, test } from 'vitest'
import { Chat } from '@/domain/chatService/models/Chat'
import { canOpenMemberProfiles } from './canOpenMemberProfiles'

test.each([
  ['a member', { my_role: 1 }, true],
  ['somebody who is not in the group', { my_role: 0 }, false],
  ['a member, with the members protected', { my_role: 1, member_protection: true }, false],
  ['an admin, with the members protected', { my_role: 2, member_protection: true }, true],
  ['the owner, without connections', { my_role: 3, member_connections_disabled: true }, false],
  ['a subscriber of a channel', { my_role: 1, type: 3 }, false],
])('%s may open the profiles of members: %o, %s', (_, json, expected) => {
  expect(canOpenMemberProfiles(Chat.fromJson({ type: 2, ...json }))).toBe(expected)
})

test('nobody may before the group is known', () => {
  expect(canOpenMemberProfiles(undefined)).toBe(false)
})
