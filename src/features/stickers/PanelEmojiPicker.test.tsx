import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Locator, page, userEvent } from 'vitest/browser'
import type { Container } from '@/core/container/Container'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { recentEmojisProvider } from '@/domain/stickers/recentEmojisProvider'
import { aPhoto } from '@/testing/aPhoto'
import { finger, middleOf } from '@/testing/finger'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../server/testing/standIn'
import type { EmojiPick } from './EmojiPick'
import { PanelEmojiPicker } from './PanelEmojiPicker'

let ann: TestUser
let container: Container
const onPick = vi.fn<(pick: EmojiPick) => void>()

beforeEach(async () => {
  onPick.mockClear()
  ann = await standIn.newUser()
  container = await signedInContainer(ann)
  openPanel()
})
afterEach(() => standIn.reset())

const openPanel = () =>
  showPage(
    container,
    <div style={{ height: 280 }}>
      <PanelEmojiPicker onPick={onPick} />
    </div>,
  )
const pageOf = (tab: string) => page.getByRole('region', { name: tab, exact: true })
const button = (name: string, tab = '表情') =>
  pageOf(tab).getByRole('button', { name, exact: true })

/** Settles when the page has come to rest. */
async function openTab(name: string): Promise<void> {
  await page.getByRole('button', { name, exact: true }).click()
  const left = (element: Element | null | undefined) => element?.getBoundingClientRect().x
  await vi.waitFor(() => {
    const shown = pageOf(name).element()
    expect(left(shown)).toBe(left(shown.parentElement))
  })
}

test('the keyboard reaches every emoji, makes it a favourite and picks it', async () => {
  await expect.element(button('😂')).toBeVisible()
  ;(button('😂').element() as HTMLElement).focus()
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{ArrowLeft}{Enter}')
  expect(onPick).toHaveBeenLastCalledWith({ kind: 'emoji', emoji: '😋' })
  await vi.waitFor(() => expect(container.read(recentEmojisProvider)).toEqual(['😋']))
  await userEvent.keyboard('{Shift>}{F10}{/Shift}')
  await expect.element(button('😋, 已收藏')).toHaveFocus()

  await openTab('收藏')
  const favorite = await button('😋, 已收藏', '收藏').findElement()
  ;(favorite as HTMLElement).focus()
  await userEvent.keyboard('{Shift>}{F10}{/Shift}')
  await expect.element(button('制作', '收藏')).toHaveFocus()
})

test('a long press adds and removes a favourite, and picks nothing', async () => {
  const longPress = async (emoji: Locator) => {
    await finger.press(middleOf(await emoji.findElement()))
    await expect.element(emoji).not.toBeInTheDocument()
    await finger.lift()
  }
  await longPress(button('😂'))
  await openTab('收藏')
  await longPress(button('😂, 已收藏', '收藏'))
  expect(onPick).not.toHaveBeenCalled()
})

test('a swipe leads to the next tab; a removed pack leads back to the emojis', async () => {
  const store = container.notifier(emojiStoreProvider)
  await store.movePack('animated_nature', 'animated_faces')
  await openTab('动态自然')
  await expect.element(button('🌹', '动态自然')).toBeVisible()
  const pager = pageOf('动态自然').element().parentElement!
  pager.scrollTo({ left: pager.clientWidth, behavior: 'smooth' })
  const favorites = page.getByRole('button', { name: '收藏', exact: true })
  await expect.element(favorites).toHaveAttribute('aria-current', 'true')

  await openTab('动态自然')
  await store.removePack('animated_nature')
  await expect.element(button('😂')).toBeVisible()
  await vi.waitFor(() => expect(pager.scrollLeft).toBe(0))
})

test('an own picture is picked with its size, and the next account finds nothing of it', async () => {
  await container.notifier(emojiStoreProvider).addCustomEmoji(await aPhoto(120, 80))
  await openTab('收藏')
  const own = button('自定义表情, 已收藏', '收藏')
  await vi.waitFor(() => expect(own.element().querySelector('img')?.complete).toBe(true))
  await own.click()
  const size = { width: 120, height: 80 }
  expect(onPick).toHaveBeenLastCalledWith({ kind: 'custom', source: expect.any(String), ...size })

  const eve = await standIn.newUser()
  await container.notifier(authServiceProvider).loginWithToken(eve.token)
  openPanel()
  await openTab('收藏')
  await expect.element(button('制作', '收藏')).toBeVisible()
  expect(own.query()).toBeNull()
  await container.notifier(emojiStoreProvider).load()
  expect(container.read(emojiStoreProvider).customEmojis).toEqual([])
  expect(await standIn.as(eve).get('/user/emoji-store')).toEqual({})
})
