import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { forwardChatsProvider } from '@/domain/chats/forwardChatsProvider'
import type { ForwardQuestion } from './pickForwardTarget'

/** In the order of the inbox; for a picture or video, whoever was written to last comes first. */
export function useForwardTargets({
  except,
  media,
}: Pick<ForwardQuestion, 'except' | 'media'>): readonly ChatItem[] {
  const chats = useNotifier(chatListProvider)
  // Whoever came straight to a conversation has not seen the inbox yet.
  useEffect(() => void chats.initialize(), [chats])
  const targets = useWatch(forwardChatsProvider).filter(({ id }) => id !== except)
  return media ? targets.sort((a, b) => lastUse(b) - lastUse(a)) : targets
}

const lastUse = ({ lastMessageTime, createdAt }: ChatItem) =>
  (lastMessageTime ?? createdAt).getTime()
