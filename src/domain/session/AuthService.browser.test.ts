import { expect, onTestFinished, test, vi } from 'vitest'
import { createClientContainer } from '@/app/createClientContainer'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { AccountManager } from '@/domain/api/credentials/AccountManager'
import { TokenStorage } from '@/domain/api/credentials/TokenStorage'
import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import { standIn, type TestUser } from '../../../server/testing/standIn'
import { accountProvider, authServiceProvider } from './authServiceProvider'

test('two people share a device, also after one of their tokens was renewed', async () => {
  await TokenStorage.clear()
  const ann = await standIn.newUser()
  const bea = await standIn.newUser()
  const container = createClientContainer()
  onTestFinished(() => container.dispose())
  const auth = container.notifier(authServiceProvider)
  await vi.waitUntil(() => auth.state.status === 'unauthenticated')
  const login = ({ username, password }: TestUser) =>
    auth.login({ username, password, byPhone: false, deviceId: 'shared', deviceName: 'Shared' })
  const present = () => [container.read(accountProvider), LocalStoreService.instance.database.owner]

  expect((await login(ann)).code).toBe(0)
  expect(present()).toEqual([ann.uuid, ann.uuid])
  await standIn.expireToken(ann)
  expect((await container.read(apiClientProvider).get('/chat/list')).code).toBe(0)
  await auth.logout()
  expect((await login(bea)).code).toBe(0)
  expect(present()).toEqual([bea.uuid, bea.uuid])

  const saved = (await AccountManager.getAccounts()).find(({ uuid }) => uuid === ann.uuid)
  expect((await auth.loginWithToken(saved?.token ?? '')).code).toBe(0)
  expect(present()).toEqual([ann.uuid, ann.uuid])
  expect(await TokenStorage.getUserId()).toBe(ann.uuid)
})
