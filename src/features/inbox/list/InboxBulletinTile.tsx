import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { BulletinInbox } from '@/domain/bulletins/BulletinInbox'
import { bulletinsTitle, noBulletins } from '@/domain/bulletins/bulletinTexts'
import { lazyView } from '@/shared/router/lazyView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import MegaphoneIcon from '~icons/ic/round-campaign'
import { InboxUtilityTile } from './InboxUtilityTile'

const BulletinsPage = lazyView(
  async () => (await import('@/features/bulletins/BulletinsPage')).BulletinsPage,
)

/** Leads to what the service tells its users. */
export function InboxBulletinTile({ inbox }: { inbox: BulletinInbox }) {
  useLanguage()
  const [newest] = inbox.items
  return (
    <InboxUtilityTile
      row="bulletin"
      icon={<MegaphoneIcon />}
      title={localized(bulletinsTitle)}
      subtitle={newest?.title ?? localized(noBulletins)}
      time={newest?.createdAt}
      unreadCount={inbox.unread}
      alwaysPinned={inbox.pinFirst}
      onTap={() => void rootNavigator.push(<BulletinsPage />)}
    />
  )
}
