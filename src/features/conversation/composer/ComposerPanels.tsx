import { useNotifier, useWatch } from '@/core/container/react'
import { PanelEmojiPicker } from '@/features/stickers/PanelEmojiPicker'
import { PanelPlace } from '@/shared/widgets/writing/PanelPlace'
import { useConversation } from '../ConversationScope'
import { ComposerTools } from './ComposerTools'
import { composerProvider } from './composerProvider'

/** What stands in the keyboard's place: emojis, or everything else that can be sent. */
export function ComposerPanels() {
  const { chatId } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const panel = useWatch(composerProvider(chatId), (state) => state.panel)
  return (
    <PanelPlace
      panel={panel}
      onClose={() => composer.closePanel()}
      onWrite={() => composer.returnToField()}
    >
      {(shown) =>
        shown === 'emoji' ? (
          <PanelEmojiPicker onPick={(pick) => composer.pick(pick)} />
        ) : (
          <ComposerTools />
        )
      }
    </PanelPlace>
  )
}
