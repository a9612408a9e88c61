import { createContext, useContext } from 'react'
import type { ChatAppearance } from '@/domain/appearance/chatAppearanceProvider'
import type { ChatType } from '@/domain/kinds/ChatType'
import type { MessageItem } from '@/domain/messages/MessageItem'
import type { PressPoint } from '@/shared/utils/pressHandlers'

/** How the bubbles of one conversation look. */
export interface BubbleLook extends Pick<ChatAppearance, 'bubbles' | 'fontSize'> {
  readonly chatType: ChatType
  readonly account: string
  /** What others call the user: a message that is being sent only says "Me". */
  readonly ownName: string | undefined
  readonly ownAvatar: string
  /** A tap on somebody's picture or name opens their profile. */
  readonly canOpenProfile: boolean
  readonly isSelfChat: boolean
  /** The user may have switched off the names above the messages of a group. */
  readonly showsMemberNames: boolean
}

/** What happens when somebody touches a part of a bubble. */
export interface MessageActions {
  /** The bubble itself. */
  open(message: MessageItem): void
  /** Its picture or video, as large as the screen. */
  openMedia(message: MessageItem): void
  /** The person or group whose card it is. */
  openCard(message: MessageItem): void
  /** @param focused takes the focus back when the menu closes; without it the menu leaves the focus alone */
  openMenu(message: MessageItem, at: PressPoint, focused?: HTMLElement): void
  showQuoted(message: MessageItem): void
  /** Of a text that is too long for its bubble. */
  showFullText(message: MessageItem): void
  resend(message: MessageItem): void
  openSenderProfile(message: MessageItem): void
  /** What can be done with the person who wrote this. */
  openSenderActions(message: MessageItem): void
  openOwnProfile(): void
}

interface Scope {
  readonly look: BubbleLook
  /** Missing where messages are only shown or picked. */
  readonly actions?: MessageActions
}

const BubbleContext = createContext<Scope | undefined>(undefined)

export const BubbleScope = BubbleContext.Provider

function useScope(): Scope {
  const scope = useContext(BubbleContext)
  if (!scope) throw new Error('This bubble stands outside a list of messages')
  return scope
}

export const useBubbleLook = (): BubbleLook => useScope().look

export const useMessageActions = (): MessageActions | undefined => useScope().actions
