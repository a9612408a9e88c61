import { expect, test } from 'vitest'
import type { JsonObject } from '@/core/utils/json'
import { EventHandlers } from '@/domain/socket/EventHandlers'
import { UserProfileNotifier } from './userProfileProvider'

const ben = { id: 'ben', user_id: 7, short_id: 123456, nickname: 'Ben', avatar: '/uploads/ben.png' }

/** Ben's profile, opened by his number; the server gives these answers in turn, then none. */
async function openProfile(...answers: JsonObject[]) {
  const handlers = new EventHandlers()
  const api = {
    get: async (_path: string, { read }: { read: (data: unknown) => unknown }) => {
      const answer = answers.shift()
      return answer ? { code: 0, message: '', data: read(answer) } : { code: -1, message: '' }
    },
  } as unknown as ConstructorParameters<typeof UserProfileNotifier>[0]['api']
  const socket = { on: handlers.add.bind(handlers) }
  const profile = new UserProfileNotifier({ api, socket, presences: { track: () => {} } }, '7')
  await settled()
  return { profile, tell: (type: string, event: JsonObject) => handlers.dispatch(type, event) }
}

const settled = () => new Promise((resolve) => setTimeout(resolve))

test('ids may be numbers, and only what people may see becomes a name', async () => {
  const { profile } = await openProfile({ ...ben, short_id: 12345, username: 'uid 7', status: 1 })
  expect(profile.state.profile).toMatchObject({
    userId: '7',
    cloudId: undefined,
    username: undefined,
    isOnline: true,
  })
})

test('news of the person count, under any of their ids; an empty text takes something away', async () => {
  const { profile, tell } = await openProfile({ ...ben, bio: 'Hi' })
  tell('user_profile', { user_id: 'ben', nickname: 'Benjamin', bio: null, avatar: '' })
  tell('user_profile', { user_id: 8, nickname: 'Cleo' })
  expect(profile.state.profile).toMatchObject({
    nickname: 'Benjamin',
    bio: 'Hi',
    avatar: undefined,
  })
})

test('what a lost connection has kept back is loaded, also after a failure', async () => {
  const { profile, tell } = await openProfile({ ...ben, nickname: 5 }, ben)
  expect(profile.state).toMatchObject({ hasFailed: true, isLoading: false })
  tell('connected', {})
  await settled()
  expect(profile.state).toMatchObject({ hasFailed: false, profile: { nickname: 'Ben' } })
  tell('connected', {})
  await settled()
  expect(profile.state).toMatchObject({ hasFailed: false, profile: { nickname: 'Ben' } })
})

test('an id that no address can hold is a failure like any other', async () => {
  const handlers = new EventHandlers()
  const api = { get: async () => ({ code: 0, message: '' }) }
  const parts = { api, socket: { on: handlers.add.bind(handlers) }, presences: { track: () => {} } }
  const profile = new UserProfileNotifier(parts, '..')
  await settled()
  expect(profile.state.hasFailed).toBe(true)
})
