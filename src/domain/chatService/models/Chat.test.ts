import { expect, test } from 'vitest'
import { Fields } from '@/core/utils/json'
import { Chat } from './Chat'
import { UserChat } from './UserChat'

test.each([
  [{ type: 3 }, { type: 'channel' }],
  [{ type: 7 }, { type: 'private' }],
  [{}, { type: 'private', canSendLinks: true, showsOnlineCount: true, canSetOnlineCount: false }],
  [{ online_count_hidden: true }, { showsOnlineCount: false }],
  [
    { type: 2, my_role: 3, online_count_hidden: false, online_count_visible: false },
    { showsOnlineCount: false, canSetOnlineCount: true },
  ],
])('a chat of %j', (json, expected) => {
  expect(Chat.fromJson(json)).toMatchObject(expected)
})

test.each(['0001-01-01T00:00:00Z', '', 'soon', null])('%j is no time of a last message', (time) => {
  expect(new UserChat(new Fields({ last_msg_time: time })).lastMsgTime).toBeUndefined()
})

const group = { type: 2, my_role: 1, can_send_media: false, can_send_links: false }

test.each([
  ['a link', {}, 'See HTTPS://a.b', false, /链接/],
  ['a photo', {}, undefined, true, /图片/],
  ['a text', {}, 'www. is a prefix', false, undefined],
  ['an admin', { my_role: 2 }, 'https://a.b', true, undefined],
  ['a channel', { type: 3 }, 'https://a.b', true, undefined],
])('what a strict group says to %s', (_, difference, text, media, refusal) => {
  const restriction = Chat.fromJson({ ...group, ...difference }).outgoingRestriction(text, {
    media,
  })
  if (refusal) expect(restriction).toMatch(refusal)
  else expect(restriction).toBeUndefined()
})
