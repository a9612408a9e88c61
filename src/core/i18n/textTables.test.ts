import { expect, test, vi } from 'vitest'
import { preferences } from '@/platform/preferences'
import { AppLanguage } from './AppLanguage'

/** The texts as a new start of the client on the same device finds them. */
async function restart({ offline }: { offline: boolean }) {
  vi.resetModules()
  vi.doMock('@/platform/preferences', () => ({ preferences }))
  vi.doUnmock('texts:en')
  if (offline) vi.doMock('texts:en', unreachable)
  return import('./textTables')
}

const unreachable = () => ({
  get default(): never {
    throw new TypeError('Failed to fetch')
  },
})

test('a start without a network shows the texts of the last time', async () => {
  await preferences.remove('texts_en')
  const first = await restart({ offline: true })
  await expect(first.loadTexts(AppLanguage.en)).rejects.toThrow('Failed to fetch')

  await (await restart({ offline: false })).loadTexts(AppLanguage.en)
  const { loadTexts, textIn } = await restart({ offline: true })
  await loadTexts(AppLanguage.en)
  expect(textIn(AppLanguage.en, 'cancel')).toBe('Cancel')
})
