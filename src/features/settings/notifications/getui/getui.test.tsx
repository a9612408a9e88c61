import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { override } from '@/core/container/Container'
import { PushNotificationService } from '@/domain/alerts/pushes/PushNotificationService'
import { pushNotificationServiceProvider } from '@/domain/alerts/pushes/pushNotificationServiceProvider'
import { preferences } from '@/platform/preferences'
import { FakeChannel } from '@/testing/FakeChannel'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../../../server/testing/standIn'
import { NotificationSettingsPage } from '../NotificationSettingsPage'

afterEach(() => vi.unstubAllGlobals())

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toggle = (name: RegExp) => page.getByRole('switch', { name })

test('who agrees to Getui sees how it is doing, and is forgotten there when they change their mind', async () => {
  vi.stubGlobal('Notification', { permission: 'granted' })
  const user = await standIn.newUser()
  const ann = standIn.as(user)
  const token = { push_token: 'g', push_channel: 'getui', device_type: 'android', secondary: true }
  await ann.post('/user/push-token', token)
  const phone = new FakeChannel({
    getGetuiAvailability: true,
    getGetuiInstallId: 'phone',
    setGetuiSession: ({ consented }: { consented?: true }) => consented === true,
    getGetuiDiagnostics: () => ({ online: true, checked_at: Date.now(), has_cid: true }),
  })
  const forget = vi.fn(async () => ({ code: -1, message: '' }))
  const service = new PushNotificationService({
    api: { hasToken: true, post: vi.fn(), delete: forget } as never,
    account: () => user.uuid,
    receivesPushes: true,
    vendor: phone,
    firebase: new FakeChannel(),
    preferences,
    isReminderRunning: async () => false,
  })
  const pushes = override(pushNotificationServiceProvider, service)
  showPage(await signedInContainer(user, [pushes]), <NotificationSettingsPage />)
  const getui = toggle(/^个推消息提醒/)

  await getui.click()
  await button('暂不开启').click()
  await expect.element(getui).not.toBeChecked()
  await getui.click()
  await button('允许').click()
  await expect.element(page.getByText('个推连接 · 在线')).toBeVisible()

  await toggle(/^本机聊天消息仅用个推自有通道/).click()
  await expect.element(toggle(/^本机聊天消息仅用个推自有通道/)).toBeChecked()
  expect(await ann.get('/user/push-token/getui/route')).toEqual({ direct_only: true })
  await button('发送测试通知').click()
  await expect.element(page.getByText(/上次测试 .* · 自动通道 · 提交时在线/)).toBeVisible()
  await expect.element(page.getByRole('button', { name: /秒后重试/ })).toBeDisabled()

  await getui.click()
  await expect.element(page.getByText('推送设置尚未同步完成，请检查网络后重试。')).toBeVisible()
  await expect.element(getui).not.toBeChecked()
  expect(forget).toHaveBeenCalledWith('/user/push-token/getui')
  await expect.element(page.getByText(/^个推连接/)).not.toBeInTheDocument()
})
