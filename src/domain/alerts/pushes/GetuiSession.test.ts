import { expect, test, vi } from 'vitest'
import { preferences } from '@/platform/preferences'
import { FakeChannel } from '@/testing/FakeChannel'
import { onlineNow, readGetuiDiagnostics } from './GetuiDiagnostics'
import { GetuiSession, getuiKeys } from './GetuiSession'

/** Everybody's choices are stored: each test has an account of its own. */
function start(recipient: string) {
  const channel = new FakeChannel({
    getGetuiAvailability: true,
    getGetuiInstallId: 'phone 1',
    setGetuiSession: ({ consented }: { consented?: true }) => consented === true,
  })
  const signedIn = { uuid: recipient }
  const deregister = vi.fn(async () => true)
  const account = () => signedIn.uuid
  const session = new GetuiSession({ channel, preferences, account, deregister })
  return { session, channel, signedIn, deregister }
}

test('it runs for the account that has agreed, and for no other', async () => {
  const { session, channel, signedIn } = start('ann')
  await session.sync('ann')
  expect([await session.enabled('ann'), session.accepts('ann')]).toEqual([false, false])

  await session.sync('ann', true)
  expect([await session.enabled('ann'), session.accepts('ann')]).toEqual([true, true])
  signedIn.uuid = 'ben'
  await session.sync('ann', true)
  await session.sync('ben')
  expect([session.accepts('ann'), session.accepts('ben')]).toEqual([false, false])
  expect(channel.asked('setGetuiSession').at(-1)).toEqual({})
})

test('who does not want it any more is forgotten by the server, if not now, then later', async () => {
  const { session, deregister } = start('cem')
  await session.sync('cem', true)
  deregister.mockResolvedValueOnce(false)
  await expect(session.sync('cem', false)).rejects.toThrow('Pending push deregistration')
  expect(await session.enabled('cem')).toBe(false)

  await session.sync('cem')
  await session.sync('cem')
  expect(deregister).toHaveBeenCalledTimes(2)
})

test('what was agreed to on another phone does not count on this one', async () => {
  const { session, channel } = start('dan')
  await session.sync('dan', true)
  await preferences.set(getuiKeys('dan').asked, true)
  channel.answers.getGetuiInstallId = 'phone 2'
  expect(await session.enabled('dan')).toBe(false)
  expect(await preferences.boolean(getuiKeys('dan').asked)).toBeUndefined()
})

test.each([
  [{ online: true, checked_at: 55_000 }, true],
  [{ online: false, checked_at: 55_000, error: 'invalid_payload' }, false],
  [{ online: true, checked_at: 54_999 }, undefined],
  [{ online: true, checked_at: 100_001 }, undefined],
  [{ online: true, checked_at: 99_000, error: 'query_failed' }, undefined],
  [{ online: 'yes', checked_at: 99_000 }, undefined],
])('at 100 s, %j is online: %s', (told, expected) => {
  vi.useFakeTimers({ now: 100_000 })
  expect(onlineNow(readGetuiDiagnostics(told))).toBe(expected)
  vi.useRealTimers()
})

test('events that say nothing are left out', () => {
  const events = [{ at: 0, code: 'a' }, { at: 5, code: 'b' }, { at: 6 }, 'c', { at: 7, code: 'd' }]
  const { events: read } = readGetuiDiagnostics({ events })
  expect(read.map(({ code }) => code)).toEqual(['b', 'd'])
})
