import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Fields } from '@/core/utils/json'
import { preferences } from '@/platform/preferences'
import { messageRow } from '@/testing/messageRow'
import { FavoriteMessageEntry } from './FavoriteMessageEntry'
import { FavoriteMessageService } from './FavoriteMessageService'

beforeEach(async () => {
  setCurrentLanguage(AppLanguage.en)
  for (const key of await preferences.keys()) await preferences.remove(key)
})

const ids = async (account: string) =>
  (await new FavoriteMessageService(account).loadFavorites()).map(({ messageId }) => messageId)

const tea = messageRow({ seq: 1, content: 'Tea?' })
const cake = messageRow({ seq: 2, content: 'Cake!' })

test('quick changes are all kept, for this account and the next start', async () => {
  const favorites = new FavoriteMessageService('ann')
  const toggles = [tea, cake, tea, tea].map((message) => favorites.toggleFavorite(message, 'Ben'))
  expect(await Promise.all(toggles)).toEqual([true, true, false, true])
  expect(await ids('ann')).toEqual(['m1', 'm2'])
  expect(await ids('ben')).toEqual([])

  await favorites.removeFavorite(favorites.state[0]!)
  expect(await ids('ann')).toEqual(['m2'])
})

test('whoever signs in first takes what all accounts shared, for good', async () => {
  const shared = [
    { message_id: 12, message_type: 'hologram', content: 'Hello', collected_at: '2026-01-02' },
    'spoilt',
    { message_id: '7', message_type: 'text', content: 'Older', collected_at: '2026-01-01' },
  ]
  await preferences.set('favorite_messages_v1', JSON.stringify(shared))
  const favorites = new FavoriteMessageService('ann')
  const [first] = await favorites.loadFavorites()
  expect(first).toMatchObject({ messageId: '12', type: 'text', previewText: 'Hello' })
  await favorites.removeFavorite(first!)
  expect(await ids('ann')).toEqual(['7'])
  expect(await ids('ben')).toEqual([])
})

test('a favourite of unknown conversation is let go, not kept twice', async () => {
  await preferences.set('favorite_messages_v1_ann', JSON.stringify([{ message_id: tea.id }]))
  const favorites = new FavoriteMessageService('ann')
  expect(await favorites.toggleFavorite({ ...tea, chatId: 'c' }, 'Ben')).toBe(false)
  expect(await ids('ann')).toEqual([])
})

test('while the device cannot read its list, nothing takes its place', async () => {
  await new FavoriteMessageService('ann').toggleFavorite(tea, 'Ben')
  const reading = vi.spyOn(preferences, 'text').mockRejectedValue(new Error('Connection lost'))
  onTestFinished(() => reading.mockRestore())
  const favorites = new FavoriteMessageService('ann')
  await expect(favorites.toggleFavorite(cake, 'Ben')).rejects.toThrow('Connection lost')
  reading.mockRestore()
  expect(await favorites.toggleFavorite(cake, 'Ben')).toBe(true)
  expect(await ids('ann')).toEqual(['m2', 'm1'])
})

test('a damaged list counts as empty', async () => {
  await preferences.set('favorite_messages_v1_ann', '{"message_id":')
  const favorites = new FavoriteMessageService('ann')
  expect(await favorites.toggleFavorite(tea, 'Ben')).toBe(true)
  expect(await ids('ann')).toEqual(['m1'])
})

test.each([
  [{ type: 'text', content: ' ' }, '[Text message]'],
  [{ type: 'image', content: 'The lake' }, 'The lake'],
  [{ type: 'gif', content: 'Ha' }, '[GIF]'],
  [{ type: 'file', fileName: 'Plan.pdf' }, '[File] Plan.pdf'],
  [{ type: 'location', locationTitle: ' ', address: 'Lake Road 1' }, 'Lake Road 1'],
  [{ type: 'redPacket', content: '{"amount":5}' }, '[Red packet]'],
  [{ type: 'system', content: '消息已撤回' }, 'Message revoked'],
] as const)('%j reads %s', (given, words) => {
  const kept = FavoriteMessageEntry.fromMessage(messageRow(given), 'Ben').toJson()
  expect(FavoriteMessageEntry.fromJson(Fields.of(kept)).previewText).toBe(words)
})
