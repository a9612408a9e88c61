import { afterEach, beforeEach, expect, test } from 'vitest'
import { createContainer } from '@/core/container/Container'
import { provider } from '@/core/container/provider'
import type { Ref } from '@/core/container/Ref'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { SystemSettings } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { showMessageSendError } from './showMessageSendError'

beforeEach(() => setCurrentLanguage(AppLanguage.en))
afterEach(() => {
  AppSnackBar.show('')
  rootNavigator.setPages([])
})

const SYNCING = 'Message encryption mode is syncing. Please try again shortly.'
const DIALOG = 'a dialog that helps'

test.each([
  ['', 'strict', ''],
  ['用户不存在', 'plain', 'User does not exist'],
  ['这句话没有人翻译过', 'plain', 'Send failed. Please try again.'],
  ['Too long', 'strict', 'Too long'],
  ['No Device Key found', 'plain', SYNCING],
  ['没有可用的加密设备', 'compatible', SYNCING],
  ['Strict encryption mode requires this.', 'strict', DIALOG],
  ['嚴格加密模式下，當前消息類型暫不支持發送', 'strict', DIALOG],
])('"%s" in mode %s shows "%s"', async (error, mode, shown) => {
  const value = SystemSettings.fromJson({ message_crypto_mode: mode })
  const settings = { holder: undefined, state: () => ({ status: 'ready', value }) }
  const container = createContainer([{ provider: systemSettingsProvider, build: () => settings }])
  void showMessageSendError(container.read(refProvider), error)
  await Promise.resolve()
  const message = rootNavigator.depth > 0 ? DIALOG : (AppSnackBar.shown()?.message ?? '')
  expect(message).toBe(shown)
})

const refProvider = provider((ref): Ref => ref)
