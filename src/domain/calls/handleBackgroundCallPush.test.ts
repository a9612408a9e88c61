import { expect, test, vi } from 'vitest'
import type { JsonObject } from '@/core/utils/json'
import { invitation } from '@/testing/callPhone'
import { quietPorts } from '@/testing/fakeCalls'
import { handleBackgroundCallPush } from './handleBackgroundCallPush'
import { nativeCallUuid } from './system/nativeCallUuid'

function aSleepingPhone(listed: unknown[] = []) {
  const { records, screen } = quietPorts()
  const shown = vi.fn(async () => true)
  const closed = vi.fn(async () => {})
  const device = {
    records,
    screen: {
      ...screen,
      showIncomingCall: shown,
      endCall: closed,
      activeCalls: async () => listed,
    },
    languageCode: async () => 'en',
  }
  return {
    records,
    shown,
    closed,
    push: (data: JsonObject) => handleBackgroundCallPush(data, device),
  }
}

const id = nativeCallUuid('7')

test('a push rings in the language of the user, and its end stops it', async () => {
  const { push, shown, closed } = aSleepingPhone()
  const { type, caller_name, ...data } = invitation
  const title = `\u202e${caller_name}`
  expect(await push({ type, data: JSON.stringify({ ...data, title }) })).toBe(true)
  expect(shown).toHaveBeenCalledWith(
    expect.objectContaining({ id, callerName: 'Ben', type: 1, acceptText: 'Answer' }),
  )
  expect(await push({ type: 'call_cancelled', call_id: '7' })).toBe(true)
  expect(closed).toHaveBeenCalledWith(id)
  expect(await push({ ...invitation })).toBe(true)
  expect(shown).toHaveBeenCalledOnce()
})

test.each<[string, JsonObject, boolean, unknown[]?]>([
  ['without a caller', { ...invitation, caller_name: ' ' }, false],
  ['of another kind', { ...invitation, type: 'new_message' }, false],
  ['without a call', { ...invitation, call_id: undefined }, false],
  ['that rings already', { ...invitation }, true, [{ id }]],
])('a push %s shows nothing', async (_, data, isTaken, listed) => {
  const { push, shown } = aSleepingPhone(listed)
  expect(await push(data)).toBe(isTaken)
  expect(shown).not.toHaveBeenCalled()
})

test('an answer that came in the background waits for the client', async () => {
  const { push, records } = aSleepingPhone()
  expect(await push({ type: 'call_accepted', call_id: 7 })).toBe(true)
  expect(await records.takeAnswer('7')).toBe(true)
})
