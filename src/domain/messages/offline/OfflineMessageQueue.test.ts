import { beforeEach, expect, test, vi } from 'vitest'
import { Message } from '@/domain/chatService/models/Message'
import type { ConnectionKind } from '@/platform/connectivity'
import type { Preferences } from '@/platform/preferences'
import { OfflineMessage } from './OfflineMessage'
import { OfflineMessageQueue, type OfflineMessageSendResult } from './OfflineMessageQueue'

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

function text(id: string, values: Partial<OfflineMessage> = {}): OfflineMessage {
  return {
    id,
    owner: 'ann',
    chatId: 'chat',
    type: 'text',
    content: `Text ${id}`,
    createdAt: new Date(2024, 4, 1, 8, 30),
    retryCount: 0,
    ...values,
  }
}

const sent = Message.fromJson({})

/** What a device remembers. */
interface Disk {
  texts: readonly string[]
}

/** A phone on which Ann is signed in; every message is sent unless `results` says otherwise. */
class Phone {
  readonly sent: string[] = []
  readonly failed: string[] = []
  results: (OfflineMessageSendResult | undefined)[] = []
  connect: (kind: ConnectionKind) => void = () => {}
  readonly store: Pick<Preferences, 'texts' | 'changeTexts'> = {
    texts: async () => this.disk.texts,
    changeTexts: async (_key, change) => {
      this.disk.texts = change(this.disk.texts)
    },
  }
  readonly queue = new OfflineMessageQueue(this.store, {
    current: async () => 'wifi',
    listen: (listener) => {
      this.connect = listener
      return () => {}
    },
  })

  readonly disk: Disk

  constructor(stored: readonly string[] | Disk = []) {
    this.disk = 'texts' in stored ? stored : { texts: stored }
    this.queue.onSend = async ({ id }) => {
      this.sent.push(id)
      return this.results.shift() ?? sent
    }
    this.queue.outcomes.add(({ queued, sent }) => {
      if (!sent) this.failed.push(queued.id)
    })
    this.queue.setAccount('ann')
  }

  get waiting(): string[] {
    return this.disk.texts.map((entry) => OfflineMessage.fromText(entry).id)
  }
}

test('what was written offline goes out in order, also after a restart', async () => {
  const first = new Phone()
  await first.queue.initialize()
  first.connect('none')
  await first.queue.enqueue(text('1'))
  await first.queue.enqueue(text('2'))
  expect(first.sent).toEqual([])

  const second = new Phone([
    ...first.waiting.map((id) => OfflineMessage.toText(text(id))),
    '{broken',
  ])
  await second.queue.initialize()
  await vi.runAllTimersAsync()
  expect(second.sent).toEqual(['1', '2'])
  expect(second.waiting).toEqual([])
})

test('a message keeps all that its author meant', () => {
  const replyTo = { msgId: 'm', senderId: 'bo', senderName: 'Bo', content: 'When?' }
  const message = text('1', { burnAfterRead: true, replyTo, mentions: ['bo'], retryCount: 1 })
  expect(OfflineMessage.fromText(OfflineMessage.toText(message))).toEqual(message)
})

test('a message that is written before the stored ones are loaded joins them', async () => {
  const phone = new Phone([OfflineMessage.toText(text('1'))])
  phone.queue.isOnline = false
  await phone.queue.enqueue(text('2'))
  expect(phone.waiting).toEqual(['1', '2'])
})

test('who asks while a round is under way gets one more', async () => {
  const phone = new Phone()
  await phone.queue.initialize()
  phone.queue.onSend = async ({ id }) => {
    phone.sent.push(id)
    if (id === '1') void phone.queue.enqueue(text('2'))
    return sent
  }
  await phone.queue.enqueue(text('1'))
  await vi.advanceTimersByTimeAsync(0)
  expect(phone.sent).toEqual(['1', '2'])
})

test('what somebody else is sending waits for its end; after a restart the queue sends it', async () => {
  const phone = new Phone()
  await phone.queue.initialize()
  await phone.queue.hold(text('1'))
  await vi.runAllTimersAsync()
  expect(phone.sent).toEqual([])
  const restarted = new Phone(phone.disk)
  await restarted.queue.initialize()
  await vi.runAllTimersAsync()
  expect(restarted.sent).toEqual(['1'])
})

test('a queue that could not be read once is read again', async () => {
  const phone = new Phone()
  const reading = vi.spyOn(phone.store, 'texts').mockRejectedValue(new Error('Busy'))
  phone.disk.texts = [OfflineMessage.toText(text('1'))]
  await phone.queue.initialize()
  await vi.runAllTimersAsync()
  expect(phone.sent).toEqual([])
  reading.mockRestore()
  await phone.queue.processQueue()
  expect(phone.sent).toEqual(['1'])
})

test('a failing message is tried three times in all, and holds up no other', async () => {
  const phone = new Phone(['1', '2'].map((id) => OfflineMessage.toText(text(id))))
  phone.results = ['retry', undefined, 'retry', 'retry']
  await phone.queue.initialize()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(phone.sent).toEqual(['1', '2'])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(phone.sent).toEqual(['1', '2', '1', '1'])
  expect(phone.failed).toEqual(['1'])
  expect(phone.waiting).toEqual([])
})

test.each<[string, (phone: Phone) => unknown]>([
  ['the network is lost', ({ connect }) => connect('none')],
  ['its author signs out', ({ queue }) => queue.setAccount('')],
  ['the message is deleted', ({ queue }) => queue.dequeue('2')],
])('nothing is sent any more once %s', async (_, happens) => {
  const phone = new Phone(['1', '2'].map((id) => OfflineMessage.toText(text(id))))
  phone.queue.onSend = async ({ id }) => {
    phone.sent.push(id)
    await happens(phone)
    return sent
  }
  await phone.queue.initialize()
  await vi.runAllTimersAsync()
  expect(phone.sent).toEqual(['1'])
})

test('each account sends and clears its own messages only', async () => {
  const phone = new Phone([text('1'), text('2', { owner: 'bo' })].map(OfflineMessage.toText))
  await phone.queue.initialize()
  await vi.runAllTimersAsync()
  await phone.queue.clear()
  expect(phone.sent).toEqual(['1'])
  phone.queue.setAccount('bo')
  await vi.runAllTimersAsync()
  expect(phone.sent).toEqual(['1', '2'])
})

test('an account that signs in while the last one’s messages go out has its turn, too', async () => {
  const phone = new Phone([text('1'), text('2', { owner: 'bo' })].map(OfflineMessage.toText))
  phone.results = ['retry']
  await phone.queue.initialize()
  await vi.advanceTimersByTimeAsync(100)
  phone.queue.setAccount('bo')
  await vi.runAllTimersAsync()
  expect(phone.sent).toEqual(['1', '2'])
})

test.each<[string, (phone: Phone) => unknown, string[]]>([
  ['arrived on another road', ({ queue }) => queue.dequeue('1'), []],
  ['lost its author to another account', ({ queue }) => queue.setAccount('bo'), ['1']],
])('a refusal does not count for a message that %s meanwhile', async (_, happens, waiting) => {
  const phone = new Phone([OfflineMessage.toText(text('1'))])
  phone.queue.onSend = async () => {
    await happens(phone)
    return 'permanentFailure'
  }
  await phone.queue.initialize()
  await vi.runAllTimersAsync()
  expect(phone.failed).toEqual([])
  expect(phone.waiting).toEqual(waiting)
})

test('a new text can wait for those that were written before it, though not for long', async () => {
  const phone = new Phone()
  phone.queue.setAccount('ann')
  phone.queue.isOnline = false
  await phone.queue.enqueue(text('1'))
  await phone.queue.enqueue(text('2'))
  phone.queue.isOnline = true
  expect(phone.queue.olderTexts('other chat')).toBeUndefined()
  await phone.queue.olderTexts('chat')
  expect(phone.sent).toEqual(['1', '2'])

  phone.queue.onSend = () => new Promise(() => {})
  await phone.queue.enqueue(text('3'))
  const patience = phone.queue.olderTexts('chat')
  await vi.advanceTimersByTimeAsync(5_000)
  await patience
})
