import { useNotifier } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import FileIcon from '~icons/ic/outline-insert-drive-file'
import { useConversation } from '../../ConversationScope'
import { conversationProvider } from '../../conversationProvider'
import type { ComposerTool } from '../ComposerTool'
import { composerMediaProvider } from '../media/composerMediaProvider'
import { sendingProvider } from '../sendingProvider'
import { sendFiles } from './sendFiles'

export function useFileTool(): ComposerTool {
  const { chatId } = useConversation()
  const sending = useNotifier(sendingProvider(chatId))
  const media = useNotifier(composerMediaProvider(chatId))
  const conversation = useNotifier(conversationProvider(chatId))
  const run = () => void sendFiles({ sending, media }, conversation.captureChat())
  return { label: text('file'), icon: <FileIcon />, run }
}
