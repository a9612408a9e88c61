import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import type { Container } from '@/core/container/Container'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { languageProvider } from '@/core/i18n/languageProvider'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { aPhoto } from '@/testing/aPhoto'
import { connectedContainer, showPage } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../../server/testing/standIn'
import { EmojiStorePage } from './EmojiStorePage'

let ann: TestUser
let container: Container
beforeEach(async () => {
  ann = await standIn.newUser()
  container = await connectedContainer(ann)
  await container.notifier(languageProvider).setLanguage(AppLanguage.en)
})
afterEach(() => standIn.reset())

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('packs are found by both their names, looked at and let go', async () => {
  showPage(container, <EmojiStorePage initialTab="store" />)
  const search = page.getByRole('searchbox')
  await search.fill('笑脸')
  await expect.element(button('Added: Animated Faces')).toBeVisible()
  await search.fill(' NATURE ')
  await expect.element(button('Added: Animated Faces')).not.toBeInTheDocument()
  await button('🌈 Animated Nature 5 stickers').click()
  await button('Remove').click()
  await expect.element(button('Add: Animated Nature')).toBeVisible()
})

test('the keyboard moves a pack past one that the server offers no longer', async () => {
  const ids = ['animated_faces', 'gone', 'animated_nature', 'animated_animals']
  const lists = { installed_pack_ids: ids, favorite_codes: [], custom_emojis: [] }
  await standIn.as(ann).put('/user/emoji-store', lists)
  const store = container.notifier(emojiStoreProvider)
  await store.load()
  showPage(container, <EmojiStorePage initialTab="mine" />)
  const handle = await button('Move: Animated Animals').findElement()
  ;(handle as HTMLElement).focus()
  await userEvent.keyboard(' ')
  await expect.element(page.getByText('3 of 3')).toBeInTheDocument()
  await userEvent.keyboard('{ArrowUp}')
  await expect.element(page.getByText('2 of 3')).toBeInTheDocument()
  await userEvent.keyboard(' ')
  const moved = ['animated_faces', 'gone', 'animated_animals', 'animated_nature']
  await vi.waitFor(() => expect(store.state.installedPackIds).toEqual(moved))

  const remove = (name: string) => button(`Remove: Animated ${name}`)
  ;((await remove('Animals').findElement()) as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(remove('Nature')).toHaveFocus()
})

test('stickers that could not be loaded are asked for again, and go when they are ticked', async () => {
  await standIn.fault({ path: '/user/emoji-store', refuse: { code: 500 } })
  showPage(container, <EmojiStorePage initialTab="create" />)
  await button('Retry').click()
  await expect.element(page.getByText('No custom emoji yet')).toBeVisible()

  const store = container.notifier(emojiStoreProvider)
  for (let count = 0; count < 3; count++) await store.addCustomEmoji(await aPhoto())
  const [first, , third] = store.state.customEmojis
  await button('Organize').click()
  await expect.element(button('Delete Selected')).toBeDisabled()
  await page.getByText('Custom Emoji 2').click()
  await button('Delete Selected').click()
  await expect.element(page.getByText('Custom Emoji 3')).not.toBeInTheDocument()
  expect(store.state.customEmojis.map(({ id }) => id)).toEqual([first?.id, third?.id])
})
