import type { KeyboardEvent } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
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
    pressed: (event: KeyboardEvent): boolean => {
      if (!current || isForInputMethod(event) || !isMentionSeen(shown.current)) return false
      const { key } = event
      if (key === 'ArrowDown' || key === 'ArrowUp') mentions.move(key === 'ArrowDown' ? 1 : -1)
      else if (key === 'Enter' || key === 'Tab') composer.mentionMember(current)
      else if (key === 'Escape') mentions.close()
      else return false
      return true
    },
  }
}
