import type { Container } from '@/core/container/Container'
import { delay } from '@/core/utils/delay'
import { Guard } from '@/core/utils/Guard'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { folderProvider } from '@/domain/chats/folders/folderProvider'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { lifecycle } from '@/platform/lifecycle'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'

/** The conversations come first. */
const CONTACTS_AFTER_MS = 800

/** Loads what the inbox shows, and again whenever the client comes back to the foreground. */
export function keepInboxCurrent(container: Container): () => void {
  const isSignedIn = () => container.read(authServiceProvider).status === 'authenticated'
  const guard = new Guard(isSignedIn)
  container.notifier(chatEditModeProvider).set(false)
  container.notifier(folderProvider).selectFolder(0)
  if (isSignedIn()) {
    void container.notifier(chatListProvider).initialize()
    void loadContacts(container, guard)
    void addOfficialContacts(container, guard)
  }
  const unfollow = lifecycle.listen((state) => {
    if (state !== 'resumed' || !isSignedIn()) return
    void container.notifier(chatListProvider).silentRefresh()
    void container.notifier(contactListProvider).silentRefresh()
  })
  return () => {
    unfollow()
    guard.cancel()
  }
}

async function loadContacts(container: Container, guard: Guard): Promise<void> {
  await delay(CONTACTS_AFTER_MS, guard.signal)
  if (!guard.stale) await container.notifier(contactListProvider).initialize()
}

/** Where the service wants every new user to know its own accounts. */
async function addOfficialContacts(container: Container, guard: Guard): Promise<void> {
  const service = container.read(systemSettingsServiceProvider)
  const { newUserFollowOfficial } = await service.getSettings({ forceRefresh: true })
  if (guard.stale || !newUserFollowOfficial) return
  const added = await service.syncOfficialContacts()
  if (!guard.stale && added > 0) await container.notifier(contactListProvider).refresh()
}
