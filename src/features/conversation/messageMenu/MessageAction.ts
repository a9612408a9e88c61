import type { ReactNode } from 'react'
import type { Container } from '@/core/container/Container'
import type { MessageItem } from '@/domain/messages/MessageItem'
import type { Rights } from './messageRules'

/** The open conversation, for whoever acts on its messages. */
export interface MessagePlace {
  readonly chatId: string
  /** As its page calls it; may be empty. */
  readonly name: string
  readonly container: Container
}

/** One entry of a message's menu. */
export interface MessageAction {
  readonly icon: ReactNode
  readonly label: () => string
  /** Asks for a second tap, with these words. */
  readonly confirm?: () => string
  readonly isOffered: (message: MessageItem, rights: Rights) => boolean
  readonly run: (message: MessageItem, place: MessagePlace) => void | Promise<void>
}
