import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { delay } from '@/core/utils/delay'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { Message } from '@/domain/chatService/models/Message'
import type { ConnectionKind } from '@/platform/connectivity'
import { localFiles } from '@/platform/localFiles'
import { Dice } from '@/testing/Dice'
import { FakeDisk } from '@/testing/FakeDisk'
import { seeds, tell } from '@/testing/seeds'
import { Outbox, type OutboxParts } from './Outbox'
import { OutboxStore } from './OutboxStore'
import { ownRow } from './ownRow'

/**
 * Somebody writes texts and sends photos in two conversations, over a line that is slow, breaks and comes
 * back, on a client that is closed now and then. SEED=12 plays one hour and tells its steps; FROM=0
 * COUNT=1000 plays many. A few of so many end in another order: what fails five times in a row is overtaken.
 */
beforeEach(() => {
  vi.useFakeTimers()
  // Bytes are read outside of virtual time; nobody here looks at them.
  vi.spyOn(Blob.prototype, 'arrayBuffer').mockImplementation(async () => new ArrayBuffer(8))
  vi.spyOn(console, 'debug').mockImplementation((...given) => tell('     ', ...given))
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

class Phone {
  readonly weather = { isOnline: true, loss: 0, slowness: 50 }
  readonly disk = new FakeDisk()
  /** The server has these messages, the first one first. */
  readonly arrived = new Set<string>()
  private connect: (kind: ConnectionKind) => void = () => {}
  private client = this.start()

  /** @param hangs some requests take minutes */
  constructor(
    private readonly dice: Dice,
    private readonly hangs: boolean,
  ) {}

  get outbox(): Outbox {
    return this.client.outbox
  }

  setWeather(weather: Partial<Phone['weather']>): void {
    tell('weather', JSON.stringify(Object.assign(this.weather, weather)))
    this.connect(this.weather.isOnline ? 'wifi' : 'none')
  }

  restart(): void {
    tell('restart')
    this.client.end()
    this.client = this.start()
  }

  private start() {
    let isOver = false
    const store = new OutboxStore({
      texts: () => this.disk.texts(),
      // A closed client writes nothing any more.
      changeTexts: async (key, change) => {
        if (!isOver) await this.disk.changeTexts(key, change)
      },
    })
    const network: OutboxParts['network'] = {
      current: async () => (this.weather.isOnline ? 'wifi' : 'none'),
      listen: (listener) => {
        this.connect = listener
        return () => {}
      },
    }
    const sendMessage: OutboxParts['chats']['sendMessage'] = (_chat, _content, _type, given) =>
      this.request(() => {
        if (!isOver) this.arrived.add(given!.msgId!)
        tell('arrived', given!.msgId)
        return Message.fromJson({})
      })
    const chats = { sendMessage, revokeMessage: vi.fn(), deleteMessage: vi.fn() }
    const upload = () => this.request(() => ({ url: '/uploads/a.jpg', size: 7 }))
    const api = { upload } as unknown as OutboxParts['api']
    const outbox = new Outbox({ owner: 'ann', chats, api, store, network })
    const end = () => {
      isOver = true
      outbox.dispose()
    }
    return { outbox, end }
  }

  private async request<T>(answer: () => T): Promise<ApiResponse<T>> {
    const transit = async () => {
      await delay(this.dice.upTo(this.weather.slowness))
      return this.weather.isOnline && !this.dice.chance(this.weather.loss)
    }
    const lost = { code: -1, message: '' }
    if (this.hangs && this.dice.chance(0.1)) await delay(this.dice.upTo(120_000))
    if (!(await transit())) return lost
    const data = answer()
    return (await transit()) ? { code: 0, message: '', data } : lost
  }
}

test.each(seeds(40).flatMap((seed) => [false, true].map((hangs) => ({ seed, hangs }))))(
  'after any hour all has arrived, in order unless something hangs ($seed, $hangs)',
  async ({ seed, hangs }) => {
    const dice = new Dice(seed)
    const phone = new Phone(dice, hangs)
    const written: string[] = []
    const write = (type: 'text' | 'image') => {
      const chatId = dice.pick(['one', 'one', 'two'])!
      const id = `${chatId} ${type} ${written.length}`
      written.push(id)
      tell('writes', id)
      const mediaUrl = () => localFiles.keep(new Blob(['photo']), 'a.jpg').path
      const picture = type === 'image' && { mediaUrl: mediaUrl(), mediaWidth: 3, mediaHeight: 2 }
      const from = { chatId, userId: 'ann' }
      void phone.outbox.send(ownRow(from, { id, type, content: id, ...picture }))
    }
    const steps = [
      ...Array(6).fill(() => write('text')),
      ...Array(2).fill(() => write('image')),
      () => phone.setWeather({ isOnline: !phone.weather.isOnline }),
      () =>
        phone.setWeather({ slowness: dice.pick([5, 300, 3_000]), loss: dice.pick([0, 0, 0.1]) }),
      () => phone.restart(),
      () => void phone.outbox.run(),
    ]
    for (let step = 0; step < 80; step++) {
      dice.pick(steps)()
      await vi.advanceTimersByTimeAsync(dice.pick([1, 1, 1, 300, 2_000, 20_000])!)
    }
    phone.setWeather({ isOnline: true, loss: 0 })
    await vi.advanceTimersByTimeAsync((hangs ? 60 : 5) * 60_000)
    phone.outbox.dispose()

    expect(phone.disk.lines).toEqual([])
    expect([...phone.arrived].toSorted()).toEqual(written.toSorted())
    if (hangs) return
    for (const line of ['one text', 'one image', 'two text', 'two image']) {
      const isIn = (id: string) => id.startsWith(line)
      expect([...phone.arrived].filter(isIn)).toEqual(written.filter(isIn))
    }
  },
)
