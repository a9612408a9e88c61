import { provider } from '@/core/container/provider'

// What the inbox needs of the file assistant. Nothing can be sent to it yet: it is always empty.

export interface FileAssistantState {
  /** The newest item. */
  readonly latest?: { readonly createdAt: Date; readonly preview: string }
  readonly unreadCount: number
}

export const fileAssistantProvider = provider((): FileAssistantState => ({ unreadCount: 0 }))

export const unreadFilesProvider = provider((ref) =>
  ref.watch(fileAssistantProvider, ({ unreadCount }) => unreadCount),
)
