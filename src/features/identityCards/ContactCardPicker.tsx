import { useWatch } from '@/core/container/react'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { contactPickingProvider } from '@/domain/contacts/contactPickingProvider'
import { contactStageProvider } from '@/domain/contacts/contactStageProvider'
import { NoContacts } from '@/shared/widgets/contacts/NoContacts'
import { CardPicker } from './CardPicker'

/** Closes with one of the user's contacts. */
export function ContactCardPicker() {
  const contacts = useWatch(contactListProvider)
  const isLoading = useWatch(contactPickingProvider(undefined), (picking) => picking.isLoading)
  const hasFailed = useWatch(contactStageProvider, (stage) => stage === 'failed')
  return (
    <CardPicker
      texts={texts}
      find={(query) => contacts.filter((contact) => contact.matchesQuery(query))}
      look={({ stableKey: id, name, avatar }) => ({ id, name, avatar })}
      isLoading={isLoading}
      failure={hasFailed && <NoContacts>{null}</NoContacts>}
    />
  )
}

const texts = {
  title: { zhCN: '选择名片', zhTW: '選擇名片', en: 'Choose a contact' },
  search: { zhCN: '搜索联系人', zhTW: '搜尋聯絡人', en: 'Search contacts' },
  noMatch: { zhCN: '没有匹配的联系人', zhTW: '沒有符合的聯絡人', en: 'No matching contacts' },
}
