import { ChatCountdown } from '@/domain/messages/ChatCountdown'
import { isUnsent, type MessageItem } from '@/domain/messages/MessageItem'
import { CountdownBubble } from './CountdownBubble'
import { EmojiBubble } from './EmojiBubble'
import type { BubbleProps } from './MessageBubble'
import { BubbleBox } from './parts/BubbleBox'
import { MessageWords } from './parts/MessageWords'
import { pureEmojis } from './pureEmojis'

/** Up to three emojis by themselves need no bubble, and a countdown has a card of its own. */
export function TextBubble({ row }: BubbleProps) {
  const emojis = pureEmojis(row.message.content)
  if (emojis) return <EmojiBubble row={row} emojis={emojis} />
  const countdown = countdownOf(row.message)
  if (countdown) return <CountdownBubble row={row} countdown={countdown} />
  return (
    <BubbleBox message={row.message}>
      <MessageWords message={row.message} />
    </BubbleBox>
  )
}

/** It begins for everybody at once, when the server has it. */
const countdownOf = (message: MessageItem) =>
  message.type === 'text' && !isUnsent(message)
    ? ChatCountdown.tryParse(message.content)
    : undefined
