import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { windowFocus } from '@/platform/windowFocus'
import { FakeConversation } from '@/testing/FakeConversation'
import { messageRow } from '@/testing/messageRow'
import type { MessageItem } from './MessageItem'
import { MessageListNotifier } from './MessageListNotifier'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/** A conversation of one message, which burns. */
async function openList(given: Partial<MessageItem>) {
  const chat = new FakeConversation()
  const list = new MessageListNotifier(chat.partsFor('ann'))
  await list.prepareForOpen()
  list.publish([messageRow({ seq: 1, burnAfterRead: true, ...given })])
  const receive = async (event: object) => {
    chat.dispatch({ chat_id: chat.chatId, ...event })
    await vi.advanceTimersByTimeAsync(0)
  }
  return { chat, list, receive, left: () => list.state[0]?.burnCountdownSeconds }
}

test('an incoming message is covered once read, and goes after its seconds', async () => {
  const { list, receive, left } = await openList({ burnAfterSeconds: 3 })
  expect(list.revealBurnMessage('m1')).toBeUndefined()
  await receive({ type: 'message_burned', user_id: 'ben', msg_seq: 1 })
  expect(list.state).toMatchObject([{ burnLocked: false, status: 'sent' }])
  await receive({ type: 'message_burned', user_id: 'ann', msg_seq: 1 })
  expect(list.state).toMatchObject([{ burnLocked: true, status: 'read' }])

  expect(list.revealBurnMessage('m1')).toBe(3)
  const shown = [left()]
  for (let second = 0; second < 3; second++) {
    await vi.advanceTimersByTimeAsync(1_000)
    shown.push(left())
  }
  expect(shown).toEqual([3, 2, 1, undefined])
  expect([list.state, list.mediaHidden('m1')]).toEqual([[], true])
})

test('what comes in while the user works in another window is covered, too', async () => {
  const isHere = vi.spyOn(windowFocus, 'isHere').mockReturnValue(false)
  onTestFinished(() => isHere.mockRestore())
  const { chat, list } = await openList({})
  const reading = vi.spyOn(list.parts.chats, 'markAsRead')
  Object.assign(chat.write('ben', 'Secret', 'm1'), { burn_after_read: true })
  await list.initialize()
  list.setActive(false)
  expect(list.state).toMatchObject([{ burnLocked: true }])
  expect(reading).not.toHaveBeenCalled()
})

test('an own message counts down from the moment at which somebody else has read it', async () => {
  const { receive, left } = await openList({ isMe: true })
  await receive({ type: 'read', user_id: 'ann', msg_seq: 1 })
  expect(left()).toBeUndefined()
  await receive({ type: 'read_receipt', user_id: 'ben', msg_seq: '1' })
  expect(left()).toBe(10)
  await vi.advanceTimersByTimeAsync(2_000)
  await receive({ type: 'read', user_id: 'ben', msg_seq: 2 })
  expect(left()).toBe(8)
})

test('the countdown goes by the clock when the ticks of a hidden page come late', async () => {
  const { list, left } = await openList({ burnLocked: true, burnAfterSeconds: 30 })
  list.revealBurnMessage('m1')
  vi.setSystemTime(Date.now() + 19_000)
  await vi.advanceTimersByTimeAsync(1_000)
  expect(left()).toBe(10)
})

test('while the conversation is closed the countdown rests, and no tap is needed to go on', async () => {
  const { chat, list } = await openList({ burnLocked: true, burnAfterSeconds: 5 })
  Object.assign(chat.write('ben', 'Secret', 'm1'), { burn_after_read: true, status: 3 })
  list.revealBurnMessage('m1')
  await vi.advanceTimersByTimeAsync(2_000)
  list.dispose()
  await vi.advanceTimersByTimeAsync(60_000)

  const again = new MessageListNotifier(chat.partsFor('ann'))
  await again.loadMessages()
  expect(again.state).toMatchObject([{ burnLocked: false, burnCountdownSeconds: 3 }])
  await vi.advanceTimersByTimeAsync(3_000)
  expect(again.state).toEqual([])
})

test('an edited message stays covered', async () => {
  const { list, receive } = await openList({ burnLocked: true })
  const message = { msg_id: 'm1', seq: 1, burn_after_read: true, content: { text: 'New' } }
  await receive({ type: 'message_edited', message })
  expect(list.state).toMatchObject([{ content: 'New', burnLocked: true }])
})
