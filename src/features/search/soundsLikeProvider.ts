import { asyncProvider } from '@/core/container/provider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { contactListProvider } from '@/domain/contacts/contactListProvider'

/** `soundsLike` comes with the dictionary of pinyin, which is large. */
export const soundsLikeProvider = asyncProvider(
  async (ref, signal) => {
    const { learnSounds, soundsLike } = await import('./soundsLike')
    const chats = ref.notifier(chatListProvider).state.allChats
    const contacts = ref.notifier(contactListProvider).state
    await learnSounds(
      [...chats, ...contacts].map(({ name }) => name),
      signal,
    )
    return soundsLike
  },
  { releaseAfter: 0 },
)
