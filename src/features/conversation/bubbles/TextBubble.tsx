import { EmojiBubble } from './EmojiBubble'
import type { BubbleProps } from './MessageBubble'
import { BubbleBox } from './parts/BubbleBox'
import { MessageWords } from './parts/MessageWords'
import { pureEmojis } from './pureEmojis'

/** Up to three emojis by themselves need no bubble. */
export function TextBubble({ row }: BubbleProps) {
  const emojis = pureEmojis(row.message.content)
  if (emojis) return <EmojiBubble row={row} emojis={emojis} />
  return (
    <BubbleBox message={row.message}>
      <MessageWords message={row.message} />
    </BubbleBox>
  )
}
