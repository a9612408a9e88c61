import { notifierFamily, ValueNotifier } from '../../../core/container/provider'
import { languageProvider } from '../../../core/i18n/languageProvider'
import type { ChatType } from '../../../core/services/chat/models/ChatType'
import { contactListProvider } from '../../contacts/providers/contactListProvider'
import { messageListProvider } from '../../messages/providers/messageListProvider'
import { type MessageRow, messageRows } from '../utils/messageRows'
import { peopleOf } from '../utils/People'
import { todayProvider } from './todayProvider'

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
  { releaseAfter: 0 },
)
