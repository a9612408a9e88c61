import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { type OpenedProfile, personProvider } from '../personProvider'
import { visitProvider } from '../visitProvider'

/** Silences the private conversation with somebody, or lets it be heard again. */
export function toggleMute(container: Container, opened: OpenedProfile): Promise<void> {
  const visit = container.notifier(visitProvider(opened.userId))
  const person = () => container.read(personProvider(opened))
  const { chatId, isMuted: wasMuted } = person()
  return visit.run(async () => {
    if (!chatId) return
    await container.notifier(chatListProvider).toggleMute(chatId)
    if (!visit.mounted) return
    const { isMuted } = person()
    if (isMuted === wasMuted) AppSnackBar.show(localized(failed))
    else AppSnackBar.show(isMuted ? text('muted') : localized(unmuted))
  })
}

const unmuted = { zhCN: '已取消静音', zhTW: '已取消靜音', en: 'Unmuted' }
const failed = { zhCN: '设置失败', zhTW: '設定失敗', en: 'Update failed' }
