import { RedPacketBubble as RedPacket } from '@/features/wallet/RedPacketBubble'
import { TransferBubble as Transfer } from '@/features/wallet/TransferBubble'
import { useBubbleLook, useMessageActions } from './BubbleScope'
import type { BubbleProps } from './MessageBubble'

export function RedPacketBubble({ row: { message } }: BubbleProps) {
  const { chatType } = useBubbleLook()
  const isPicked = useMessageActions() === undefined
  return <RedPacket message={message} isGroup={chatType === 'group'} disabled={isPicked} />
}

export function TransferBubble({ row: { message } }: BubbleProps) {
  return <Transfer message={message} disabled={useMessageActions() === undefined} />
}
