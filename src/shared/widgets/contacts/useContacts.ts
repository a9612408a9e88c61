import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** The contacts, also for whoever comes straight to a page and has not seen the inbox yet. */
export function useContacts(): readonly ContactItem[] {
  const list = useNotifier(contactListProvider)
  const account = useWatch(accountProvider)
  useEffect(() => {
    if (account) void list.initialize()
  }, [list, account])
  return useWatch(contactListProvider)
}
