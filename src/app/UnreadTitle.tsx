import { useWatch } from '@/core/container/react'
import { inboxUnreadProvider } from '@/domain/chats/inboxUnreadProvider'

/** A tab has no icon of its own that could show a number. */
export function UnreadTitle({ name }: { name: string }) {
  const unread = useWatch(inboxUnreadProvider)
  return <title>{unread > 0 ? `(${unread}) ${name}` : name}</title>
}
