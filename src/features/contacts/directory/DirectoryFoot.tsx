import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { contactStageProvider } from '@/domain/contacts/contactStageProvider'
import type { ContactSection } from '@/shared/widgets/contacts/groupByLetter'
import { NoContacts } from '@/shared/widgets/contacts/NoContacts'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import styles from './DirectoryFoot.module.css'

interface Props {
  sections: readonly ContactSection[]
  isSearching: boolean
}

/** How many contacts there are, or why there are none to see. */
export function DirectoryFoot({ sections, isSearching }: Props) {
  useLanguage()
  // The user alone is no list yet.
  const areKnown = useWatch(contactStageProvider, (stage) => stage === 'loaded')
  const count = sections.reduce((sum, { contacts }) => sum + contacts.length, 0)
  if (areKnown && count > 0) {
    return <p className={styles.count}>{fill(localized(contactCount), { count })}</p>
  }
  return (
    <div className={styles.state}>
      <NoContacts>
        <SocialEmptyState title={text(isSearching ? 'no_contacts_found' : 'no_contacts_yet')} />
      </NoContacts>
    </div>
  )
}

const contactCount = {
  zhCN: '{count} 位联系人',
  zhTW: '{count} 位聯絡人',
  en: '{count} {count:contact|contacts}',
}
