import { expect, test, vi } from 'vitest'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { Message } from '@/domain/chatService/models/Message'
import { OfflineMessage } from './OfflineMessage'
import { sendQueuedMessage } from './sendQueuedMessage'

const message: OfflineMessage = {
  id: 'm1',
  owner: 'ann',
  chatId: 'c1',
  type: 'text',
  content: ' Soon ',
  createdAt: new Date(),
  retryCount: 0,
  burnAfterRead: true,
  mentions: ['bo'],
}
function answering(reply: Partial<ApiResponse<Message>>) {
  const answer = async () => ({ code: 0, message: '', ...reply })
  return {
    sendMessage: vi.fn(answer),
    revokeMessage: vi.fn(answer),
    deleteMessage: vi.fn(answer),
  }
}

test.each([
  ['retry', {}],
  ['retry', { code: -1 }],
  ['retry', { code: 502 }],
  ['retry', { code: 429 }],
  ['postponed', { code: 401 }],
  ['permanentFailure', { code: 403 }],
] as const)('%s after the answer %o', async (result, reply) => {
  expect(await sendQueuedMessage(answering(reply), message)).toBe(result)
})

test('the text goes out as it was written, under its first id', async () => {
  const data = Message.fromJson({ msg_id: 'm1' })
  const chats = answering({ data })
  expect(await sendQueuedMessage(chats, message)).toBe(data)
  expect(chats.sendMessage).toHaveBeenCalledWith('c1', { text: ' Soon ' }, 1, {
    msgId: 'm1',
    burnAfterRead: true,
    mentions: ['bo'],
  })
})

test.each([{ content: '  ' }, { type: 'image' as const }])(
  'nothing is sent for %o',
  async (values) => {
    const chats = answering({})
    expect(await sendQueuedMessage(chats, { ...message, ...values })).toBe('permanentFailure')
    expect(chats.sendMessage).not.toHaveBeenCalled()
  },
)

test.each([
  ['recalled', 0],
  ['retry', 404],
  ['postponed', -1],
  ['postponed', 401],
] as const)('a recall is %s after the answer %i', async (result, code) => {
  const chats = answering({ code })
  const recall = OfflineMessage.recallOf('m1', { owner: 'ann', chatId: 'c1' })
  expect(await sendQueuedMessage(chats, recall)).toBe(result)
  expect(chats.revokeMessage).toHaveBeenCalledWith('c1', 'm1')
  expect(chats.deleteMessage).toHaveBeenCalledTimes(code === 0 ? 1 : 0)
})
