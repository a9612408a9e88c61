import { useNotifier, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { contactLoadingProvider } from '@/domain/contacts/contactLoadingProvider'
import { userProfileProvider } from '@/domain/people/userProfileProvider'
import { Button } from '@/shared/widgets/Button'
import RefreshIcon from '~icons/ic/round-refresh'
import { type OpenedProfile, personProvider } from './personProvider'

/** A way to try again, when not all that the page needs could be loaded. */
export function LoadingFailed({ opened }: { opened: OpenedProfile }) {
  const profile = useNotifier(userProfileProvider(opened.userId))
  const { hasFailed, isLoading } = useWatch(userProfileProvider(opened.userId))
  const contacts = useNotifier(contactListProvider)
  const contactLoading = useWatch(contactLoadingProvider)
  const isKnown = useWatch(
    personProvider(opened),
    ({ isMe, contact, isStranger }) => isMe || contact !== undefined || isStranger,
  )
  const lacksContacts = contactLoading === 'failed' && !isKnown
  if (!hasFailed && !lacksContacts) return null
  const retry = () => {
    if (hasFailed) void profile.load()
    if (lacksContacts) void contacts.refresh()
  }
  return (
    <Button look="text" wide icon={<RefreshIcon />} disabled={isLoading} onClick={retry}>
      {localized(failed)}
    </Button>
  )
}

const failed = {
  zhCN: '资料加载失败，重试',
  zhTW: '資料載入失敗，重試',
  en: 'Could not load profile. Retry',
}
