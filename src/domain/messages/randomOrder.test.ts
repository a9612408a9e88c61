import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { edited, FakeConversation, reacted, recalled } from '@/testing/FakeConversation'
import { MessageListNotifier } from './MessageListNotifier'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/** Numbers from 0 to 1 that are the same for the same seed. */
function numbers(seed: number): () => number {
  let state = seed
  return () => {
    state = (Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x9e3779b9) | 0
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32
  }
}

async function play(seed: number) {
  const random = numbers(seed)
  const pick = <T>(items: Iterable<T>): T | undefined => {
    const all = [...items]
    return all[Math.floor(random() * all.length)]
  }
  const chat = new FakeConversation()
  for (let count = 120 * random() - 20; count > 0; count--) chat.write('ben', `old ${count}`)
  chat.frames = []
  chat.holdsRequests = true
  chat.openingTime = () => Math.floor(random() * 500)
  const list = new MessageListNotifier(chat.partsFor('ann'))
  /** Their change was told while nobody listened: only loading them again would show it. */
  const missed = new Set<string>()

  const change = (edit: typeof recalled) => {
    const message = pick(chat.messages)
    if (!message) return
    chat.tell({ chat_id: chat.chatId, msg_id: message.msg_id, ...edit(message) })
    if (!chat.isConnected) missed.add(message.msg_id)
  }
  const disconnect = () => {
    for (const { msg_id } of chat.frames) missed.add(String(msg_id))
    chat.disconnect()
    for (const flight of chat.flights) if (random() < 0.5) flight.fail()
  }
  const burst = () => {
    for (let count = 0; count < 40; count++) chat.write('ben', `${random()}`)
  }
  const steps: (() => unknown)[] = [
    () => !chat.isConnected && burst(),
    () => chat.write('ben', `${random()}`),
    () => void list.sendTextMessage(`${random()}`),
    () => change((message) => edited(message, `${random()}`)),
    () => change(recalled),
    () => change((message) => reacted(message, 'ben', pick('👍🎉')!)),
    () => void list.initialize(),
    () => void list.loadMoreMessages(),
    () => list.setActive(random() < 0.5),
    () => void list.resendMessage(pick(list.state)?.id ?? ''),
    disconnect,
    () => chat.reconnect(),
    ...Array(6).fill(() => chat.dispatch()),
    ...Array(4).fill(() => pick(chat.flights)?.arrive()),
    ...Array(4).fill(() => pick(chat.flights)?.land()),
  ]
  const settle = async () => {
    // Events that were handed over may still wait to be decrypted, and messages for their next attempt.
    for (let pause = 0; pause < 60_000; pause += 1_000) {
      if (chat.frames.length + chat.flights.size > 0) pause = 0
      chat.dispatch()
      pick(chat.flights)?.land()
      await vi.advanceTimersByTimeAsync(1_000)
    }
  }
  for (let step = 0; step < 150; step++) {
    pick(steps)?.()
    await vi.advanceTimersByTimeAsync(Math.floor(random() * 400))
  }
  chat.reconnect()
  await settle()
  while (list.hasMore) {
    void list.loadMoreMessages()
    await settle()
  }
  return { chat, list, missed }
}

test.each(Array.from({ length: 100 }, (_, seed) => seed))(
  'whatever comes in whatever order, the list ends as the server’s (%i)',
  async (seed) => {
    const { chat, list, missed } = await play(seed)
    const arrived = list.state.filter((row) => row.seq > 0)
    const stored = chat.messages.toReversed()
    expect(arrived.map((row) => row.id)).toEqual(stored.map((message) => message.msg_id))
    expect(list.state.filter((row) => row.seq <= 0)).toEqual([])
    expect(new Set(list.state.map((row) => row.id)).size).toBe(list.state.length)

    const known = <T>(id: string, value: T) => (missed.has(id) ? undefined : value)
    expect(arrived.map((row) => known(row.id, [row.content, row.reactions.length]))).toEqual(
      stored.map(({ msg_id, content, reactions }) =>
        known(msg_id, [content.text, reactions.length]),
      ),
    )
    list.dispose()
  },
)
