import type { ChatItemType } from '../ChatItem'

/** A part of the inbox: which conversations it shows. */
export interface ChatFolder {
  /** The four built-in ones are `all`, `contacts`, `groups` and `channels`. */
  readonly id: string
  readonly name: string
  /** Without types, and without chat ids, it shows every kind. */
  readonly includeTypes?: readonly ChatItemType[]
  /** Exactly these conversations, whatever their type. */
  readonly includeChatIds?: readonly string[]
  readonly excludeChatIds?: readonly string[]
  readonly showUnreadOnly: boolean
  /** The folder with everything. */
  readonly isDefault: boolean
  readonly order: number
}
