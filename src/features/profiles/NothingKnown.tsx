import { useContainer, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { ErrorState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import GoneIcon from '~icons/ic/round-link-off'

/** In place of a profile whose group or channel has ended, or could not be loaded. */
export function NothingKnown({ chatId }: { chatId: string }) {
  const container = useContainer()
  const { status, reason } = useWatch(knownDetailProvider(chatId))
  if (status === 'gone') return <MobileStatusView icon={<GoneIcon />} message={localized(gone)} />
  const retry = () => container.invalidate(chatDetailProvider(chatId))
  return <ErrorState message={localizeServerMessage(reason)} onRetry={retry} />
}

const gone = { zhCN: '会话不存在', zhTW: '會話不存在', en: 'Conversation does not exist' }
