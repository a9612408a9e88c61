import type { ChatItem } from '@/domain/chats/ChatItem'
import { lazyView } from '@/shared/router/lazyView'
import { showSheet } from '@/shared/widgets/showDialog'
import type { ForwardedContent } from './forwardRules'

export interface ForwardQuestion {
  /** "Choose a chat" without it. */
  readonly title?: string
  /** The conversation from which it is forwarded. */
  readonly except?: string
  /** One entry for each message. */
  readonly contents: readonly ForwardedContent[]
  /** For a single picture or video that was looked at by itself. */
  readonly media?: 'photo' | 'video'
}

const ForwardTargetSheet = lazyView(
  async () => (await import('./ForwardTargetSheet')).ForwardTargetSheet,
)

/** Parts of the screen's height. */
const HEIGHTS = [0.8, 0.5, 0.9]

/**
 * Asks to which conversation something shall be forwarded. The answer takes it as far as its rules
 * tell, and the user has confirmed the choice.
 */
export function pickForwardTarget(question: ForwardQuestion): Promise<ChatItem | undefined> {
  return showSheet<ChatItem>(<ForwardTargetSheet {...question} />, { heights: HEIGHTS })
}
