import { expect, test } from 'vitest'
import { uploadServiceProvider } from '@/domain/media/uploadServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { aPhoto } from '@/testing/aPhoto'
import { signedInContainer } from '@/testing/startClient'
import { standIn, type TestUser } from '../../../server/testing/standIn'
import { setOwnPhoto } from './setOwnPhoto'

const avatarOf = async (user: TestUser) =>
  (await standIn.as(user).get<{ avatar?: string | null }>('/user/me')).avatar ?? ''

test('the photo goes to the account that it was chosen for, and to no other', async () => {
  const [ann, bea] = await Promise.all([standIn.newUser(), standIn.newUser()])
  const container = await signedInContainer(ann)
  const services = {
    auth: container.notifier(authServiceProvider),
    uploads: container.read(uploadServiceProvider),
  }
  await setOwnPhoto(await aPhoto(), services)
  expect(await avatarOf(ann)).toMatch(/^\/uploads\//)
  expect(services.auth.state.user?.avatar).toContain('/uploads/')

  await standIn.fault({ path: '/upload/avatar', refuse: { code: 500 } })
  expect(await setOwnPhoto(await aPhoto(), services)).toBe('upload')
  await standIn.fault({ path: '/user/me', refuse: { code: 500 } })
  expect(await setOwnPhoto(await aPhoto(), services)).toBe('change')

  await standIn.fault({ path: '/upload/avatar', delayMs: 1_000 })
  const late = setOwnPhoto(await aPhoto(), services)
  expect((await services.auth.loginWithToken(bea.token)).code).toBe(0)
  expect(await late).toBeUndefined()
  expect(await avatarOf(bea)).toBe('')
})
