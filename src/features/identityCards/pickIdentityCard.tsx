import type { Container } from '@/core/container/Container'
import { fill, localized } from '@/core/i18n/localized'
import type { Guard } from '@/core/utils/Guard'
import type { ContactCardInfo } from '@/domain/chatService/models/ContactCardInfo'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { groupCard } from '@/domain/chats/groupCard'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { publicCard } from '@/domain/contacts/publicCard'
import { lazyView } from '@/shared/router/lazyView'
import { confirm } from '@/shared/widgets/DialogContent'
import { showSheet } from '@/shared/widgets/showDialog'

const ContactCardPicker = lazyView(
  async () => (await import('./ContactCardPicker')).ContactCardPicker,
)
const GroupCardPicker = lazyView(async () => (await import('./GroupCardPicker')).GroupCardPicker)

/** Lets the user choose a contact and agree to show their card; undefined when they do not. */
export async function pickContactCard(): Promise<ContactCardInfo | undefined> {
  const contact = await showSheet<ContactItem>(<ContactCardPicker />)
  if (!contact) return undefined
  const card = publicCard(contact)
  const agree = localized(sendContact)
  return (await confirm({ title: agree, message: card.nickname, agree })) ? card : undefined
}

/** The same for a group. Fails for one that nobody can be invited to. */
export async function pickGroupCard(
  container: Container,
  guard: Guard,
): Promise<ContactCardInfo | undefined> {
  void container.notifier(chatListProvider).initialize()
  const group = await showSheet<ChatItem>(<GroupCardPicker />)
  if (!group) return undefined
  const detail = await container.notifier(chatDetailProvider(group.id)).future
  if (guard.stale) return undefined
  const card = groupCard({ ...group, inviteLink: detail?.inviteLink })
  if (!card) throw new Error('This group has no invitation')
  const agree = localized(sendGroup)
  const message = fill(localized(consequence), { name: group.name })
  return (await confirm({ title: agree, message, agree })) ? card : undefined
}

const sendContact = { zhCN: '发送名片', zhTW: '傳送名片', en: 'Send contact card' }
const sendGroup = { zhCN: '发送群名片', zhTW: '傳送群名片', en: 'Send group card' }

const consequence = {
  zhCN: '「{name}」\n收到名片的人可以申请加入或直接加入该群。',
  zhTW: '「{name}」\n收到名片的人可以申請加入或直接加入該群。',
  en: '“{name}”\nWhoever gets the card can join this group, or ask to.',
}
