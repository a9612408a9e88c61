import type { ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { contactStageProvider } from '@/domain/contacts/contactStageProvider'
import { ErrorState, LoadingState } from '../MobileStatusView'

/** Stands in the place of contacts. `children` say that there are none, once that is known. */
export function NoContacts({ children }: { children: ReactNode }) {
  useLanguage()
  const contacts = useNotifier(contactListProvider)
  const stage = useWatch(contactStageProvider)
  if (stage === 'loading') return <LoadingState />
  if (stage === 'loaded') return children
  return <ErrorState message={localized(notLoaded)} onRetry={() => void contacts.refresh()} />
}

const notLoaded = {
  zhCN: '无法加载联系人，请检查网络后重试',
  zhTW: '無法載入聯絡人，請檢查網路後重試',
  en: 'Your contacts could not be loaded. Check your network and try again.',
}
