import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { JsonObject } from '@/core/utils/json'
import { broadcastCheckpoint } from '@/domain/broadcast/broadcastCheckpoint'
import { Message } from '@/domain/chatService/models/Message'
import { ChatItem } from '@/domain/chats/ChatItem'
import { ContactItem } from '@/domain/contacts/ContactItem'
import { secrets } from '@/platform/secrets'
import { Dice } from '@/testing/Dice'
import { seeds, tell } from '@/testing/seeds'
import { BroadcastNotifier } from './BroadcastNotifier'

type Parts = ConstructorParameters<typeof BroadcastNotifier>[0]

const friends = Array.from(
  { length: 8 },
  (_, id) => new ContactItem({ id: `${id}`, uuid: `friend-${id}`, name: `Friend ${id}` }),
)

beforeEach(() => {
  const kept = new Map<string, string>()
  vi.spyOn(secrets, 'get').mockImplementation(async (key) => kept.get(key))
  vi.spyOn(secrets, 'set').mockImplementation(async (key, value) => void kept.set(key, value))
  vi.spyOn(secrets, 'remove').mockImplementation(async (key) => void kept.delete(key))
  vi.spyOn(console, 'debug').mockImplementation((...words) => tell('     ', ...words))
})
afterEach(() => vi.restoreAllMocks())

async function pass(turns: number): Promise<void> {
  for (let turn = 0; turn < turns; turn++) await new Promise(setImmediate)
}

/** The server, and the way to it: requests and answers get lost, and some requests are merely late. */
class Post {
  isReliable = false
  /** By conversation, the ids of its messages. */
  readonly delivered = new Map<string, Set<string>>()
  private readonly late: (() => void)[] = []

  constructor(private readonly dice: Dice) {}

  /** For one run of the client, which hears nothing any more once it has died. */
  partsFor(run: { isAlive: boolean }): Parts {
    const answer = async <T>(value: () => T): Promise<T> => {
      await pass(this.dice.upTo(4))
      return run.isAlive ? value() : new Promise<never>(() => {})
    }
    return {
      owner: 'ann',
      isContact: () => true,
      isConnected: () => true,
      show: () => {},
      chats: {
        createPrivateChatFromServer: ({ peerId }: { peerId: string }) =>
          answer(() => new ChatItem({ id: `to ${peerId}`, name: '', type: 'private' })),
        updateLastMessage: () => {},
      },
      messages: {
        sendMessage: (chatId: string, _: unknown, type: number, { msgId }: { msgId: string }) =>
          answer(() => this.take(chatId, msgId, type)),
      },
      api: {
        post: (_: string, asked: JsonObject, { read }: { read: (data: unknown) => unknown }) =>
          answer(() => {
            if (this.fails(0.3)) return { code: -1, message: '' }
            const ids = this.delivered.get(String(asked.chat_id))
            return {
              code: 0,
              message: '',
              data: read({ accepted: ids?.has(String(asked.msg_id)) ?? false }),
            }
          }),
      },
    } as unknown as Parts
  }

  arriveLate(): void {
    for (const arrive of this.late.splice(0)) arrive()
  }

  private take(chatId: string, msgId: string, type: number) {
    const deliver = () => {
      this.delivered.set(chatId, new Set([...(this.delivered.get(chatId) ?? []), msgId]))
    }
    if (this.fails(0.1)) return { code: 429, message: '' }
    if (this.fails(0.2)) {
      this.late.push(deliver)
      return { code: -1, message: '' }
    }
    deliver()
    if (this.fails(0.3)) return { code: this.dice.pick([-1, 0, 502])!, message: '' }
    const stored = { id: 1, msg_id: msgId, chat_id: chatId, type, content: {} }
    return { code: 0, message: '', data: Message.fromJson(stored) }
  }

  private fails = (probability: number) => !this.isReliable && this.dice.chance(probability)
}

/** Ann sends a photo to all, over and over, while the client dies, closes its page or is told to stop. */
test.each(seeds(30))('mailing %i reaches everybody once', async (seed) => {
  const dice = new Dice(seed)
  const post = new Post(dice)
  await broadcastCheckpoint.save('ann', {
    attachment: { path: 'party.jpg', isVideo: false, isCountdown: false },
    media: { url: 'https://x.test/party.jpg', size: 9, mimeType: 'image/jpeg' },
    ids: new Map(),
    rooms: new Map(),
    results: new Map(friends.map(({ stableKey }) => [stableKey, 'pending'])),
  })
  const start = () => {
    const run = { isAlive: true }
    return { run, page: new BroadcastNotifier(post.partsFor(run)) }
  }
  let { run, page } = start()
  const sendToRest = () =>
    page.send(friends.filter(({ stableKey }) => page.state.results.get(stableKey) !== 'sent'))
  const ends: Record<string, () => void> = {
    'the client dies': () => {
      run.isAlive = false
      ;({ run, page } = start())
    },
    'the page closes': () => {
      page.dispose()
      ;({ run, page } = start())
    },
    'no more of it': () => page.stop(),
    'go on': () => {},
  }
  for (let attempt = 0; attempt < 12; attempt++) {
    void (dice.chance(0.3) ? page.check() : sendToRest())
    await pass(dice.upTo(60))
    const end = dice.pick(Object.keys(ends))!
    tell(end, [...page.state.results.values()].join(' '))
    ends[end]?.()
    if (dice.chance(0.3)) post.arriveLate()
    await pass(dice.upTo(20))
  }
  post.isReliable = true
  page.dispose()
  ;({ run, page } = start())
  await vi.waitUntil(() => !page.state.isRestoring)
  if (page.state.attachment) await sendToRest()
  post.arriveLate()
  expect(page.state.attachment).toBeUndefined()
  const counts = friends.map(({ stableKey }) => post.delivered.get(`to ${stableKey}`)?.size)
  expect(counts).toEqual(friends.map(() => 1))
})

test('a text that finds no network waits with all who are left', async () => {
  const sendText = vi.fn(async () => 'failed' as const)
  const parts = { owner: 'ann', isConnected: () => false, sendText } as unknown as Parts
  const page = new BroadcastNotifier(parts)
  for (const { stableKey } of friends) page.toggle(stableKey)
  page.write('Party')
  await page.send(friends)
  expect(sendText).toHaveBeenCalledOnce()
  expect([page.state.selected.size, page.state.text]).toEqual([friends.length, 'Party'])
})
