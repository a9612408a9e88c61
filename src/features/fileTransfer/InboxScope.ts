import { createContext, useContext } from 'react'
import { useNotifier } from '@/core/container/react'
import type { InboxPath } from '@/domain/fileTransfer/AssistantItem'
import { transfersProvider } from './transfersProvider'

/** Which of the user's inboxes the page shows. */
export const InboxScope = createContext<InboxPath>('/chat/file-assistant')

export const useInbox = () => useContext(InboxScope)

export const useTransfers = () => useNotifier(transfersProvider(useInbox()))
