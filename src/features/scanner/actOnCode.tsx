import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { productDownloadUri } from '@/core/utils/productDownloadUri'
import { parseZintraQrPayload } from '@/core/utils/qrPayload'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { fetchProfile } from '@/domain/people/fetchProfile'
import type { UserProfile } from '@/domain/people/UserProfile'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { askForFriendship } from '@/features/contacts/askForFriendship'
import { openInvitation } from '@/features/identityCards/openGroupCard'
import { confirmDesktopLogin } from '@/features/settings/confirmDesktopLogin'
import { openOutsideLater } from '@/platform/openOutside'
import { openPrivateChat } from '@/shared/navigation/openConversation'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { topmostPage } from '@/shared/router/topmostPage'
import { confirm } from '@/shared/widgets/DialogContent'
import { showSheet } from '@/shared/widgets/showDialog'
import { nameOf, type ScanAction, ScannedUserSheet } from './ScannedUserSheet'
import { scannerTexts } from './scannerTexts'

/**
 * Does what a scanned code asks for. Strangers write codes: nothing is joined, sent or let in before the
 * user has agreed. Answers whether the scanner has done its work; otherwise it goes on.
 */
export async function actOnCode(container: Container, text: string): Promise<boolean> {
  if (isDownloadPage(text)) return openOutsideLater(text.trim(), askForTap)
  const code = parseZintraQrPayload(text)
  if (code?.type === 'login') return confirmLogin(code.value)
  if (code?.type === 'group') return openInvitation(container, code.value)
  return code ? meet(container, code.value) : tell(scannerTexts.unknown)
}

function isDownloadPage(text: string): boolean {
  try {
    return new URL(text.trim()).href === productDownloadUri()?.href
  } catch {
    return false
  }
}

const askForTap = () => confirm({ message: localized(scannerTexts.downloadPage) })

async function confirmLogin(ticket: string): Promise<boolean> {
  const isLetIn = await confirmDesktopLogin(ticket)
  if (isLetIn) AppSnackBar.success(localized(scannerTexts.loginApproved))
  return isLetIn
}

/** Somebody's card: writes to those whom the user knows, and introduces the others. */
async function meet(container: Container, userId: string): Promise<boolean> {
  if (userId === container.read(accountProvider)) return tell(scannerTexts.own)
  const scanner = topmostPage.current()
  const isLeft = () => topmostPage.current() !== scanner
  const person = await fetchProfile(container.read(apiClientProvider), userId)
  if (isLeft()) return false
  if (!person?.id) return tell(scannerTexts.unknown)
  const contacts = container.notifier(contactListProvider)
  await contacts.loadFromServer()
  if (isLeft()) return false
  const isKnown = contacts.state.some(({ id, uuid }) => [id, uuid].includes(person.id))
  if (isKnown) return write(container, person)

  const choice = await showSheet<ScanAction>(<ScannedUserSheet person={person} />)
  const name = nameOf(person)
  if (choice === 'viewProfile') {
    const { id, avatar } = person
    const location = locationFor('userProfile', { userId: id }, { name, avatar })
    void container.notifier(appRouterProvider).push(location)
    return true
  }
  if (choice === 'addFriend') await askForFriendship(container, { id: person.id, name })
  return false
}

async function write(container: Container, person: UserProfile): Promise<boolean> {
  const scanner = topmostPage.current()
  const { id: peerId, avatar } = person
  await openPrivateChat(container, { peerId, name: nameOf(person), avatar })
  return topmostPage.current() !== scanner
}

function tell(words: Texts): false {
  AppSnackBar.show(localized(words))
  return false
}
