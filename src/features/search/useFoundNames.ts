import { useWatch } from '@/core/container/react'
import type { ChatItem } from '@/domain/chats/ChatItem'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { selfContactProvider } from '@/domain/contacts/selfContactProvider'
import { soundsLikeProvider } from './soundsLikeProvider'

const MOST_SHOWN = 5

interface Names {
  readonly chats: readonly ChatItem[]
  readonly contacts: readonly ContactItem[]
}

/** The first conversations and people whose names fit, and the user's own entry if that does. */
export function useFoundNames(query: string, { chats, contacts }: Names) {
  const soundsLike = useWatch(soundsLikeProvider, ({ value }) => value)
  const self = useWatch(selfContactProvider)
  if (query === '') return { chats: [], contacts: [], self: undefined }
  const wanted = query.toLowerCase()
  // Input methods write "zhang'san" or "zhang san" until a word is chosen.
  const sound = wanted.replace(/['’\s]/g, '')
  const fits = (name: string) =>
    name.toLowerCase().includes(wanted) || (sound !== '' && soundsLike?.(name, sound) === true)
  // The conversation with oneself stands among the people.
  const isFound = (chat: ChatItem) => !(self && chat.isSelf) && fits(chat.name)
  const isKnown = ({ name, username = '', bio = '', stableKey }: ContactItem) =>
    stableKey !== self?.stableKey &&
    (fits(name) || [username, bio].some((text) => text.toLowerCase().includes(wanted)))
  return {
    chats: chats.filter(isFound).slice(0, MOST_SHOWN),
    contacts: contacts.filter(isKnown).slice(0, MOST_SHOWN),
    self: self?.matchesQuery(query) ? self : undefined,
  }
}
