import { useNotifier } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import CameraIcon from '~icons/ic/outline-camera-alt'
import PhotoIcon from '~icons/ic/outline-photo'
import { useConversation } from '../../ConversationScope'
import type { ComposerTool } from '../ComposerTool'
import { composerMediaProvider } from './composerMediaProvider'

/** Photos and videos, from the device or from its camera. */
export function useMediaTools(): readonly ComposerTool[] {
  const { chatId } = useConversation()
  const media = useNotifier(composerMediaProvider(chatId))
  return [
    { label: text('album'), icon: <PhotoIcon />, run: () => void media.pickFromGallery() },
    {
      label: localized({ zhCN: '拍摄', zhTW: '拍攝', en: 'Capture' }),
      icon: <CameraIcon />,
      run: () => void media.capture(),
    },
  ]
}
