import { expect, onTestFinished, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { Fields } from '@/core/utils/json'
import { ApiClient } from '@/domain/api/ApiClient'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { builtInStickerPacks } from './builtInStickerPacks'
import { collectionFromJson } from './EmojiCollection'
import { exactUtc } from './emojiCloud'
import { memberStickersProvider } from './memberStickersProvider'
import { readCatalog } from './readCatalog'
import { stickerCatalogProvider } from './stickerCatalogProvider'

function clientOf(answer: (count: number) => FakeAnswer) {
  const { http, requests } = fakeHttp((_, count) => answer(count))
  const api = new ApiClient(http)
  const container = createContainer([
    override(apiClientProvider, api),
    override(accountProvider, 'ann'),
  ])
  return { container, requests }
}

test('a collection holds each thing once, no unknown codes, and no more than the server takes', () => {
  const read = collectionFromJson(
    new Fields({
      installed_pack_ids: [' cats ', 'cats', '', 7],
      favorite_codes: ['heart', ...Array.from({ length: 600 }, (_, index) => ` emoji:${index}`)],
      custom_emojis: [
        { id: 'a', path: '', remote_url: 'https://x/1.png', created_at: 'then' },
        { id: 'a', path: '/other.png' },
        { id: 'b', path: '', remote_url: 'javascript:alert(1)' },
        'none',
      ],
    }),
  )
  expect(read.installedPackIds).toEqual(['cats', '7'])
  expect([read.favoriteCodes[0], read.favoriteCodes.length]).toEqual(['emoji:0', 500])
  expect(read.customEmojis).toEqual([{ id: 'a', source: 'https://x/1.png', createdAt: 'then' }])
})

test.each([
  ['2026-01-02T03:04:05.123456Z', '2026-01-02T03:04:05.123456Z'],
  ['2026-01-02T03:04:05.123456789+02:00', '2026-01-02T01:04:05.123456Z'],
  ['2026-01-02T03:04:05Z', '2026-01-02T03:04:05.000Z'],
  ['soon', undefined],
])('the time of a copy %s is sent back as %s', (written, sent) => {
  expect(exactUtc(written)).toBe(sent)
})

test('of a catalogue only packs that can be shown are taken', () => {
  const pack = { id: 'cats', name: 'Cats', sticker_files: ['cat.json', ''] }
  const list = [
    pack,
    { ...pack, name: 'Dogs' },
    { ...pack, id: 'empty', sticker_files: [] },
    { ...pack, id: 'unnamed', name: ' ' },
    'none',
  ]
  expect(readCatalog({ list })).toMatchObject([
    { id: 'cats', name: 'Cats', previewFile: 'cat.json', stickerFiles: ['cat.json'] },
  ])
})

test('the catalogue is asked for until it was answered; without packs the built-in ones stay', async () => {
  const { container, requests } = clientOf((count) =>
    count === 1 ? { body: { code: 500 } } : { body: { code: 0, data: { list: [] } } },
  )
  const catalog = container.notifier(stickerCatalogProvider)
  for (let time = 0; time < 3; time++) await catalog.load()
  expect(requests).toHaveLength(2)
  expect(catalog.state).toBe(builtInStickerPacks)
})

const inAnHour = () => new Date(Date.now() + 3_600_000).toISOString()

test.each([
  { membership: { active: true, expire_at: inAnHour() }, isOpen: true },
  { membership: { active: true, expire_at: '2020-01-01T00:00:00Z' }, isOpen: false },
  { membership: { active: false, expire_at: inAnHour() }, isOpen: false },
  { membership: { active: true, expire_at: 'soon' }, isOpen: false },
  { membership: null, isOpen: false },
])('the packs for members with $membership: $isOpen', async ({ membership, isOpen }) => {
  const { container } = clientOf(() => ({ body: { code: 0, data: { membership } } }))
  expect(await container.notifier(memberStickersProvider).future).toBe(isOpen)
  container.dispose()
})

test('the packs for members are asked for again when the membership ends, however late that is', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const day = 86_400_000
  const inDays = (days: number) => new Date(Date.now() + days * day).toISOString()
  const membership = { active: true, expire_at: inDays(30) }
  const { container, requests } = clientOf((count) => ({
    body: { code: 0, data: { membership: count < 3 ? membership : null } },
  }))
  const answers: unknown[] = []
  container.listen(memberStickersProvider, ({ status, value }) => {
    if (status === 'ready') answers.push(value)
  })
  await vi.advanceTimersByTimeAsync(24 * day)
  expect(requests).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(7 * day)
  expect([requests.length, answers]).toEqual([3, [true, true, false]])
  container.dispose()
})

test('the packs for members stay while the server cannot tell', async () => {
  const membership = { active: true, expire_at: inAnHour() }
  const { container, requests } = clientOf((count) =>
    count === 1
      ? { body: { code: 0, data: { membership } } }
      : { status: 400, body: { code: 503 } },
  )
  container.listen(memberStickersProvider, () => {})
  await container.notifier(memberStickersProvider).future
  container.invalidate(memberStickersProvider)
  await container.notifier(memberStickersProvider).future.catch(() => {})
  expect([requests.length, container.read(memberStickersProvider).value]).toEqual([2, true])
  container.dispose()
})
