import { notifierFamily, ValueNotifier } from '@/core/container/provider'
import { languageProvider } from '@/core/i18n/languageProvider'
import { todayProvider } from '@/core/utils/todayProvider'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import type { ChatType } from '@/domain/kinds/ChatType'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { type MessageRow, messageRows } from './messageRows'
import { peopleOf } from './People'

/** What the timeline draws: the messages with the names and pictures that the user knows. */
export const messageRowsProvider = notifierFamily(
  (ref, { chatId, chatType }: { chatId: string; chatType: ChatType }) => {
    const read = () => ({
      messages: ref.read(messageListProvider(chatId)),
      today: ref.read(todayProvider),
      people,
    })
    let people = peopleOf(ref.read(contactListProvider), chatType)
    const rows = new ValueNotifier<readonly MessageRow[]>(messageRows(read(), []))
    const update = () => rows.set(messageRows(read(), rows.state))
    ref.listen(messageListProvider(chatId), update)
    ref.listen(todayProvider, update)
    ref.listen(languageProvider, update)
    ref.listen(contactListProvider, (contacts) => {
      people = peopleOf(contacts, chatType)
      update()
    })
    return rows
  },
)
