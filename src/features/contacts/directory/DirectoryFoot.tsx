import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { contactLoadingProvider } from '@/domain/contacts/contactLoadingProvider'
import type { ContactSection } from '@/shared/widgets/contacts/groupByLetter'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import styles from './DirectoryFoot.module.css'

interface Props {
  sections: readonly ContactSection[]
  isSearching: boolean
}

/** How many contacts there are, or why there are none to see. */
export function DirectoryFoot({ sections, isSearching }: Props) {
  useLanguage()
  const list = useNotifier(contactListProvider)
  const loading = useWatch(contactLoadingProvider)
  // The user alone is no list yet.
  const isKnown = useWatch(contactListProvider, ({ length }) => length > 0) || loading === 'loaded'
  const count = sections.reduce((sum, { contacts }) => sum + contacts.length, 0)
  if (isKnown && count > 0) {
    return <p className={styles.count}>{fill(localized(contactCount), { count })}</p>
  }
  return (
    <div className={styles.state}>
      {isKnown && (
        <SocialEmptyState title={text(isSearching ? 'no_contacts_found' : 'no_contacts_yet')} />
      )}
      {!isKnown && loading === 'loading' && <LoadingState />}
      {!isKnown && loading === 'failed' && (
        <ErrorState message={localized(notLoaded)} onRetry={() => void list.refresh()} />
      )}
    </div>
  )
}

const contactCount = {
  zhCN: '{count} 位联系人',
  zhTW: '{count} 位聯絡人',
  en: '{count} {count:contact|contacts}',
}

const notLoaded = {
  zhCN: '无法加载联系人，请检查网络后重试',
  zhTW: '無法載入聯絡人，請檢查網路後重試',
  en: 'Your contacts could not be loaded. Check your network and try again.',
}
