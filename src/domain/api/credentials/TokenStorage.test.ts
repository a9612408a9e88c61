import { expect, test, vi } from 'vitest'
import { secrets } from '@/platform/secrets'
import { TokenStorage } from './TokenStorage'
import { User } from './User'

test('on a full device a session lasts as long as the client, and never mixes with the one before', async () => {
  const [ann, ben] = ['ann', 'ben'].map((uuid) => User.fromJson({ uuid }))
  await TokenStorage.saveSession('token of Ann', ann!)
  vi.spyOn(secrets, 'set').mockRejectedValueOnce(new DOMException('Full', 'QuotaExceededError'))
  await TokenStorage.saveSession('token of Ben', ben!)
  expect([await TokenStorage.getToken(), await TokenStorage.getUserId()]).toEqual([
    'token of Ben',
    'ben',
  ])
  expect(await secrets.get('auth_token')).toBeUndefined()
})
