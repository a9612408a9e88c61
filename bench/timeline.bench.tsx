import '../src/core/theme/theme.css'
import { createRoot, type Root } from 'react-dom/client'
import { createContainer, override } from '../src/core/container/Container'
import { ContainerScope } from '../src/core/container/react'
import { ApiClient } from '../src/domain/api/ApiClient'
import { apiClientProvider } from '../src/domain/api/apiClientProvider'
import { fromMessageModel } from '../src/domain/messages/fromMessageModel'
import type { MessageItem } from '../src/domain/messages/MessageItem'
import { MessageListNotifier } from '../src/domain/messages/MessageListNotifier'
import { messageListProvider } from '../src/domain/messages/messageListProvider'
import { ConversationScope } from '../src/features/conversation/ConversationScope'
import { ConversationTimeline } from '../src/features/conversation/timeline/ConversationTimeline'
import { timelineProvider } from '../src/features/conversation/timeline/timelineProvider'
import { NavigatorView } from '../src/shared/router/NavigatorView'
import { rootNavigator } from '../src/shared/router/StackNavigator'
import { FakeConversation } from '../src/testing/FakeConversation'
import { tinyGif } from '../src/testing/tinyGif'
import { median } from './compare'
import { CHAT, message } from './message'

const COUNT = 10_000
const PAGE = 30

const ROUNDS = 7

export const timeline = () => measureTimeline('', (row) => row)

export const timelineWithMedia = () => measureTimeline(', half of them to see or to hear', asMedia)

export const timelineInMotion = () =>
  measureTimeline(', all of them GIFs and emoji that move', asMotion)

/** The messages of a conversation on a phone: what time things take, and whether anything moves. */
async function measureTimeline(
  note: string,
  edit: (row: MessageItem, index: number) => MessageItem,
): Promise<string[]> {
  const count = COUNT + ROUNDS * PAGE
  const rows = Array.from({ length: count }, (_, index) =>
    edit(fromMessageModel(message(index)), index),
  )
  rows.reverse()
  const list = new MessageListNotifier({ ...new FakeConversation().partsFor('me'), chatId: CHAT })
  list.history.covers(1, count, false)
  list.publish(rows.slice(0, COUNT))

  const openings: number[] = []
  for (let round = 0; round < ROUNDS; round++) openings.push(await openTimeline(list))
  scroller().scrollTop = -20_000
  await frames(5)
  const seen = rowInView()

  /** Changes a row so many rows above the one in view. */
  const change = (distance: number, edit: (row: MessageItem) => MessageItem) => {
    const index = list.state.findIndex(({ id }) => id === seen) + distance
    list.publish(list.state.with(index, edit(list.state[index]!)))
  }
  const receive = (round: number) => {
    const newest = list.state[0]!
    list.publish([{ ...newest, id: `new${round}`, seq: newest.seq + 1 }, ...list.state])
  }
  const loadOlder = (round: number) => list.publish(rows.slice(0, COUNT + (round + 1) * PAGE))

  return [
    `The timeline, with ${COUNT.toLocaleString('en')} messages${note}:`,
    `Open: ${median(openings).toFixed(0)} ms`,
    await fling(),
    await moves('An older page', loadOlder),
    await moves('A new message', receive),
    await moves('A row above grows late', (round) => change(12 + round, longer)),
    await moves('A row below grows late', (round) => change(-12 - round, longer)),
    await moves('A reaction', (round) => change(20 + round, withReaction)),
    await jump('A jump nearby', list.state[list.state.findIndex(({ id }) => id === seen) + 20]!.id),
    await jump('A jump across all', rows[COUNT - 50]!.id),
  ]
}

const kinds = ['image', 'video', 'gif', 'voice'] as const

/** Every second one, with a picture of its own that has to be decoded. */
function asMedia(row: MessageItem, index: number): MessageItem {
  const type = index % 2 === 0 ? undefined : kinds[((index - 1) / 2) % kinds.length]
  if (!type) return row
  const [mediaWidth, mediaHeight] = index % 3 === 0 ? [300, 400] : [400, 300]
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${mediaWidth}" height="${mediaHeight}"><rect width="100%" height="100%" fill="hsl(${index % 360} 50% 50%)"/></svg>`
  const picture = `data:image/svg+xml,${encodeURIComponent(drawing)}`
  const content = type === 'image' && index % 5 === 0 ? row.content : ''
  const media = { mediaUrl: picture, thumbnail: picture, mediaWidth, mediaHeight, duration: 9_000 }
  return { ...row, type, content, ...media }
}

const emojis = ['😂', '👍', '🎉', '😍']
const stripes = ['r', 'g', 'b'].map((color) => ({
  rows: Array(12).fill(color.repeat(16)),
  delay: 5,
}))
const gif = `data:image/gif;base64,${btoa(String.fromCharCode(...tinyGif(...stripes)))}`

function asMotion(row: MessageItem, index: number): MessageItem {
  if (index % 2 === 0) return { ...row, content: emojis[(index / 2) % emojis.length]! }
  const picture = { mediaUrl: gif, mediaWidth: 400, mediaHeight: 300 }
  return { ...row, type: 'gif', content: '', ...picture }
}

const longer = (row: MessageItem): MessageItem => ({
  ...row,
  content: `${row.content}\n`.repeat(12),
})

const withReaction = (row: MessageItem): MessageItem => ({
  ...row,
  reactions: [{ emoji: '👍', userId: 'ben', userName: 'Ben', createdAt: new Date() }],
})

let openedContainer = createContainer()
let root: Root | undefined

async function openTimeline(list: MessageListNotifier): Promise<number> {
  const silent = new ApiClient(() => new Promise(() => {}))
  openedContainer = createContainer([
    override(apiClientProvider, silent),
    override(messageListProvider(CHAT), list),
  ])
  root?.unmount()
  const host = document.createElement('div')
  host.style.cssText = 'position:fixed;inset:0'
  document.body.replaceChildren(host)
  rootNavigator.setPages([
    {
      page: (
        <ConversationScope value={{ chatId: CHAT, name: 'Ben', chatType: 'private' }}>
          <ConversationTimeline />
        </ConversationScope>
      ),
    },
  ])
  const start = performance.now()
  root = createRoot(host)
  root.render(
    <ContainerScope container={openedContainer}>
      <NavigatorView navigator={rootNavigator} />
    </ContainerScope>,
  )
  while (!document.querySelector('[data-row]')) await frames(1)
  const time = performance.now() - start
  await frames(20)
  return time
}

/** How long the client works on a change, and how far the row in view moves at the most. */
async function moves(name: string, change: (round: number) => void): Promise<string> {
  const row = rowOf(rowInView())!
  const before = middle(row)
  const times: number[] = []
  let drift = 0
  for (let round = 0; round < ROUNDS; round++) {
    const start = performance.now()
    change(round)
    await frames(1)
    times.push(performance.now() - start)
    for (let frame = 0; frame < 10; frame++) {
      drift = Math.max(drift, Math.abs(middle(row) - before))
      await frames(1)
    }
  }
  return `${name}: the view moves ${drift.toFixed(1)} px, drawn after ${median(times).toFixed(0)} ms`
}

/** A quick finger: 60 pixels a frame. */
async function fling(): Promise<string> {
  const times: number[] = []
  let empty = 0
  for (let frame = 0; frame < 300; frame++) {
    const start = performance.now()
    scroller().scrollTop -= 60
    await frames(1)
    times.push(performance.now() - start)
    const { left, top, width, height } = scroller().getBoundingClientRect()
    const seen = document.elementsFromPoint(left + width / 2, top + height / 2)
    if (!seen.some((element) => element.closest('[data-row]'))) empty++
  }
  scroller().scrollTop += 300 * 60
  await frames(5)
  const slowest = Math.max(...times).toFixed(0)
  return `A fling: a frame every ${median(times).toFixed(0)} ms, the slowest after ${slowest} ms, ${empty} without rows`
}

async function jump(name: string, id: string): Promise<string> {
  const start = performance.now()
  await openedContainer.notifier(timelineProvider(CHAT)).scrollToMessage(id)
  const time = performance.now() - start
  await frames(10)
  const error = Math.abs(middle(rowOf(id)!) - middle(scroller()))
  return `${name}: ${time.toFixed(0)} ms, ${error.toFixed(1)} px beside the middle`
}

const scroller = () => document.querySelector<HTMLElement>('[data-timeline]')!
const rowOf = (id: string) => document.querySelector<HTMLElement>(`[data-row="${id}"]`)

function rowInView(): string {
  const view = middle(scroller())
  const rows = [...document.querySelectorAll<HTMLElement>('[data-row]')]
  const distance = (row: HTMLElement) => Math.abs(middle(row) - view)
  return rows.toSorted((a, b) => distance(a) - distance(b))[0]?.dataset.row ?? ''
}

function middle(element: Element): number {
  const { top, height } = element.getBoundingClientRect()
  return top + height / 2
}

async function frames(count: number): Promise<void> {
  for (let frame = 0; frame < count; frame++) await new Promise(requestAnimationFrame)
}
