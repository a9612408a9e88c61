import type { Ref } from '@/core/container/Ref'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { showDialog } from '@/shared/widgets/showDialog'
import { isStrictCryptoSendError } from './isStrictCryptoSendError'
import { StrictCryptoHelp } from './StrictCryptoHelp'

/** Tells why a message was refused, and what helps when it is about encryption. */
export async function showMessageSendError(ref: Ref, given: string): Promise<void> {
  const error = given.trim()
  if (error === '') return
  if (!isStrictCryptoSendError(error)) {
    return AppSnackBar.warning(localizeServerMessage(error, sendFailed))
  }
  const isStrict = await demandsEncryption(ref)
  if (!ref.mounted) return
  if (isStrict) await showDialog(<StrictCryptoHelp error={error} />)
  else AppSnackBar.warning(localized(modeIsSyncing))
}

/** Settings that cannot be had count as not strict. */
async function demandsEncryption(ref: Ref): Promise<boolean> {
  const known = ref.read(systemSettingsProvider).value
  const service = ref.read(systemSettingsServiceProvider)
  const settings = known ?? (await service.getSettings({ forceRefresh: true }))
  return settings.messageCryptoMode === 'strict'
}

const sendFailed = {
  zhCN: '发送失败，请重试',
  zhTW: '發送失敗，請重試',
  en: 'Send failed. Please try again.',
}

const modeIsSyncing = {
  zhCN: '消息加密模式正在同步，请稍后重试',
  zhTW: '訊息加密模式正在同步，請稍後重試',
  en: 'Message encryption mode is syncing. Please try again shortly.',
}
