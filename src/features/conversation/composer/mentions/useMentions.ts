import type { KeyboardEvent } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useConversation } from '../../ConversationScope'
import { composerProvider } from '../composerProvider'
import { isMentionSeen, mentionId } from './MentionPicker'
import { mentionsProvider } from './mentionsProvider'

/** Lets the field find the member whom the user begins to name. Two people have nobody to choose from. */
export function useMentions() {
  const { chatId, chatType } = useConversation()
  const composer = useNotifier(composerProvider(chatId))
  const mentions = useNotifier(mentionsProvider(chatId))
  const shown = useWatch(mentionsProvider(chatId))
  const current = shown?.members[shown.current]
  return {
    /** The id of the member whom Enter takes. */
    current: current && mentionId(shown.current),

    wrote: ({ value, selectionStart }: HTMLTextAreaElement): void => {
      if (chatType !== 'private') mentions.wrote(value.slice(0, selectionStart))
    },

    /** Whether the key belongs to the members that are shown. */
    pressed: ({ key, nativeEvent }: KeyboardEvent): boolean => {
      if (!current || nativeEvent.isComposing || !isMentionSeen(shown.current)) return false
      if (key === 'ArrowDown' || key === 'ArrowUp') mentions.move(key === 'ArrowDown' ? 1 : -1)
      else if (key === 'Enter' || key === 'Tab') composer.mentionMember(current)
      else if (key === 'Escape') mentions.close()
      else return false
      return true
    },
  }
}
