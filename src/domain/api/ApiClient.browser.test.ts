import { expect, test } from 'vitest'
import { signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { apiClientProvider } from './apiClientProvider'

test('an expired token is renewed once for ten requests that fail together', async () => {
  const user = await standIn.newUser()
  const api = (await signedInContainer(user)).read(apiClientProvider)
  await standIn.expireToken(user)

  const ten = Array.from({ length: 10 }, (_, page) => api.get('/chat/list', { query: { page } }))
  expect((await Promise.all(ten)).map(({ code }) => code)).toEqual(ten.map(() => 0))
  expect(await standIn.requests({ user, path: '/auth/refresh' })).toHaveLength(1)
})
